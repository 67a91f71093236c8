import type { LatLon } from '@/lib/parseLatLon'
import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { isValidLatLon } from '../locationFix'

const t = defineTexts('geocoding', { unknownPlace: ['Неизвестное место', 'Unknown place'] })

export interface GeocodeResult extends LatLon {
  id: string
  /** Short enough for a list: street and house, or the name, and the town. */
  name: string
  fullName: string
  type: string
  category: string
  /** 1 for what the geocoder thinks best, less for each that follows. */
  importance: number
  address: {
    road?: string
    house?: string
    city?: string
    district?: string
    region?: string
    country?: string
    postcode?: string
  }
  boundingbox?: [south: number, north: number, west: number, east: number]
}

/** As the geocoder sends it. Any of it may be missing. */
interface Item {
  id?: string
  title?: string
  resultType?: string
  localityType?: string
  position?: { lat?: number; lng?: number }
  categories?: { id?: string }[]
  address?: {
    label?: string
    street?: string
    houseNumber?: string
    city?: string
    district?: string
    county?: string
    state?: string
    countryCode?: string
    countryName?: string
    postalCode?: string
  }
  mapView?: { south: number; north: number; west: number; east: number }
}

/** Null for what is no place, such as "more petrol stations". */
export function readResult(sent: unknown, index = 0): GeocodeResult | null {
  const item = asRecord(sent) as Item
  const { title = '', resultType = '', mapView } = item
  const [lat, lon] = [Number(item.position?.lat ?? NaN), Number(item.position?.lng ?? NaN)]
  if (!isValidLatLon(lat, lon) || ['categoryQuery', 'chainQuery'].includes(resultType)) return null

  const { label, county, state, ...parts } = item.address ?? {}
  const address = {
    road: parts.street,
    house: parts.houseNumber,
    city: parts.city,
    district: parts.district,
    region: parts.countryCode === 'RUS' ? county || state : state || county,
    country: parts.countryName,
    postcode: parts.postalCode,
  }
  const type = typeOf(item)
  const fullName = label || title
  return {
    id: item.id ?? `${lat},${lon}:${title}`,
    name: shortName(title, type, address) || upToComma(fullName) || t('unknownPlace'),
    fullName,
    lat,
    lon,
    type,
    category: type === 'airport' ? 'aeroway' : type,
    importance: 1 / (index + 1),
    address,
    boundingbox: mapView && [mapView.south, mapView.north, mapView.west, mapView.east],
  }
}

function typeOf({ resultType = '', localityType, categories = [] }: Item) {
  if (categories.some(({ id }) => id?.startsWith('400-4000-'))) return 'airport'
  if (resultType === 'locality') return localityType || 'city'
  return { houseNumber: 'house', place: 'amenity' }[resultType] ?? resultType
}

const upToComma = (text: string) => text.split(',')[0]!.trim()
export const isTown = (type: string) => type === 'city' || type === 'town'

/** From the place to its region, nothing twice. */
function shortName(title: string, type: string, { road, house, city, region }: GeocodeResult['address']) {
  const name = isTown(type) ? upToComma(title) || city : title
  const hasNameOfItsOwn = type === 'airport' || type === 'amenity'
  const street = road && house ? `${road}, ${house}` : road
  const parts = [hasNameOfItsOwn && name, street || name, !isTown(type) && city, region]
  // The title of a village or a region has them all already.
  return [...new Set(parts.filter(Boolean).join(', ').split(', '))].join(', ')
}

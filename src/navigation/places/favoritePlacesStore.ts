import * as v from 'valibot'
import { isValidLatLon } from '@/location/locationFix'
import { OWNED_PLACES_KEYS } from '@/server/ownedPlaces'
import { createStoredList, placeFields } from './createStoredList'

const FavoritePlace = v.pipe(
  v.object({
    ...placeFields,
    id: v.number(),
    /** "home", "work" or "custom". */
    type: v.string(),
    address: v.string(),
    /** One emoji. */
    icon: v.string(),
    color: v.string(),
    createdAt: v.string(),
  }),
  v.check(({ lat, lon }) => isValidLatLon(lat, lon)),
)
export type FavoritePlace = v.InferOutput<typeof FavoritePlace>
export type HomeOrWork = 'home' | 'work'

interface PlaceInput {
  type?: HomeOrWork
  name: string
  address: string
  lat: number
  lon: number
  icon: string
}

export const FAVORITE_PLACE_TYPES = {
  home: { icon: '🏠', color: '#3b82f6' },
  work: { icon: '💼', color: '#10b981' },
  custom: { icon: '⭐', color: '#f59e0b' },
}

const places = createStoredList(OWNED_PLACES_KEYS.favourites, FavoritePlace)

export const getPlaces = places.read
const firstOf = (type: HomeOrWork) => getPlaces().find(place => place.type === type) ?? null
export const getHomePlace = () => firstOf('home')
export const getWorkPlace = () => firstOf('work')

/** Home and work are there once, before all others. False when the device can't keep the place. */
export function savePlace({ type, ...place }: PlaceInput): boolean {
  const saved = {
    ...place,
    id: Date.now(),
    type: type ?? 'custom',
    color: FAVORITE_PLACE_TYPES[type ?? 'custom'].color,
    createdAt: new Date().toISOString(),
  }
  const kept = getPlaces()
  if (!type) return places.write([...kept, saved])
  const before = kept.findIndex(place => place.type === type)
  return places.write(
    before < 0 ? [saved, ...kept] : kept.map((place, at) => (at === before ? saved : place)),
  )
}

export const removePlace = (id: number) => places.write(getPlaces().filter(place => place.id !== id))

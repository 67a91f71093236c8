/*
 * Answers address questions from the town's own places, landmarks and streets. Two routes search
 * by words and share one handler; the third looks for the address nearest to a point. All take the
 * outside service's query as one string, split it with read and pointOf, and shape what they find
 * with item.
 */
import * as v from 'valibot'
import { parseLatLon } from '../../src/lib/parseLatLon'
import type { Service } from '../service'
import { distanceKm } from '../town/distance'
import { findByWords } from '../town/findByWords'
import { labelOf, landmarks, places, type Landmark, type Place } from '../town/places'
import { streetsAround } from '../town/ways'

const Question = v.object({ params: v.string() })
const reachKm = 3

/** Finds addresses for the client when the outside service can't be reached, in the form of that service. */
export function geocoding({ open }: Service) {
  // A missing q or at becomes an empty string, and a missing limit becomes 5.
  const read = (params: string) => {
    const query = new URLSearchParams(params)
    return { words: query.get('q') ?? '', at: query.get('at') ?? '', limit: Number(query.get('limit') ?? 5) }
  }

  for (const kind of ['autosuggest', 'geocode']) {
    open('POST', `/routing/geocoding/${kind}`, Question, ({ input }) => {
      const { words, at, limit } = read(input.params)
      // The streets offered depend on the point asked about; when parseLatLon yields no place,
      // those around the town centre are offered.
      const around = streetsAround(parseLatLon(...pointOf(at)) ?? townCentre)
      // Streets come with lat and lon, but labelOf and item work on latitude and longitude as
      // places have them.
      const streets = around.map(({ name, lat, lon }) => ({ name, latitude: lat, longitude: lon }))
      return {
        items: findByWords([...known, ...streets], labelOf, words)
          .slice(0, limit)
          .map(item),
      }
    })
  }

  // Only places with a house number are candidates here, not landmarks or streets.
  open('POST', '/routing/geocoding/revgeocode', Question, ({ input }) => {
    const { at } = read(input.params)
    const [latitude, longitude] = pointOf(at)
    const distance = (place: Place) => distanceKm(place, { latitude, longitude })
    const [nearest] = places
      .filter(place => distance(place) <= reachKm)
      .sort((a, b) => distance(a) - distance(b))
    return { items: nearest ? [item(nearest)] : [] }
  })
}

const known = [...places, ...landmarks]
/**
 * The first place in the list serves as the centre, so the list must not be empty when this module
 * loads.
 */
const townCentre = { lat: places[0]!.latitude, lon: places[0]!.longitude }

/**
 * The NaN defaults stand in for missing parts only: "54.7,20.5" gives [54.7, 20.5], while an empty
 * string gives [0, NaN], because Number('') is 0.
 */
function pointOf(at: string) {
  const [latitude = NaN, longitude = NaN] = at.split(',').map(Number)
  return [latitude, longitude] as const
}

/**
 * Having a name tells landmarks and streets from house addresses, which have a street and a number
 * instead. Streets lack categories and get an empty list.
 */
const item = (place: Place | Landmark) => ({
  id: labelOf(place),
  position: { lat: place.latitude, lng: place.longitude },
  ...('name' in place
    ? { title: place.name, resultType: 'place', categories: 'categories' in place ? place.categories : [] }
    : { title: labelOf(place), resultType: 'houseNumber' }),
  address: {
    label: labelOf(place),
    ...('street' in place && { street: place.street, houseNumber: place.houseNumber }),
    city: 'Калининград',
    countryCode: 'RUS',
    countryName: 'Россия',
  },
})

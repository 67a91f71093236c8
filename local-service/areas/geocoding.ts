import * as v from 'valibot'
import { distanceKm } from '../distance'
import { labelOf, places, type Place } from '../places'
import type { Service } from '../service'

const Question = v.object({ params: v.string() })
const reachKm = 3

/** Finds addresses for the client when the outside service can't be reached, in the form of that service. */
export function geocoding({ open }: Service) {
  const read = (params: string) => {
    const query = new URLSearchParams(params)
    const words = (query.get('q') ?? '').toLowerCase().match(/[^\s,]+/g) ?? []
    return { words, at: query.get('at') ?? '', limit: Number(query.get('limit') ?? 5) }
  }

  for (const kind of ['autosuggest', 'geocode']) {
    open('POST', `/routing/geocoding/${kind}`, Question, ({ input }) => {
      const { words, limit } = read(input.params)
      const found = places.filter(place => words.every(word => labelOf(place).toLowerCase().includes(word)))
      return { items: found.slice(0, limit).map(item) }
    })
  }

  open('POST', '/routing/geocoding/revgeocode', Question, ({ input }) => {
    const { at } = read(input.params)
    const [latitude = NaN, longitude = NaN] = at.split(',').map(Number)
    const distance = (place: Place) => distanceKm(place, { latitude, longitude })
    const [nearest] = places
      .filter(place => distance(place) <= reachKm)
      .sort((a, b) => distance(a) - distance(b))
    return { items: nearest ? [item(nearest)] : [] }
  })
}

const item = (place: Place) => ({
  id: `place:${places.indexOf(place) + 1}`,
  title: labelOf(place),
  resultType: 'houseNumber',
  position: { lat: place.latitude, lng: place.longitude },
  address: {
    label: labelOf(place),
    street: place.street,
    houseNumber: place.houseNumber,
    city: 'Калининград',
    countryCode: 'RUS',
    countryName: 'Россия',
  },
})

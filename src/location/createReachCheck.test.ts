import { beforeEach, expect, it } from 'vitest'
import { clearLocationPrivacyKeys } from '@/server/locationPrivacy'
import { createReachCheck } from './createReachCheck'

const here = (metersNorth = 0) => ({ lat: 54.7 + metersNorth / 111_195, lon: 20.5 })
/** 22 km away. */
const airport = { lat: 54.89, lon: 20.59 }

beforeEach(() => localStorage.clear())

/** Which of these positions are believed, one a minute. */
function believed(places: ReturnType<typeof here>[], accuracy = 10) {
  const isReachable = createReachCheck()
  return places.filter((place, minute) => isReachable(place, accuracy, 60_000 * minute))
}

it('believes nobody who is on the road that they stand at the airport, also when the truth comes by turns', () => {
  const drive = Array.from({ length: 20 }, (_, index) => here(300 * index))
  expect(believed([here(-600), ...drive.flatMap(place => [place, airport])])).toEqual([here(-600), ...drive])
})

it('believes it as little where the airport wavers', () => {
  const wavering = [-130, 0, 130, -60].map(meters => ({ ...airport, lat: airport.lat + meters / 111_195 }))
  expect(believed([here(), here(600), ...wavering.flatMap(place => [place, here(900)])])).toEqual([
    here(),
    here(600),
    ...Array(4).fill(here(900)),
  ])
})

it('goes on so after a reload, but not for the next person', () => {
  expect(believed([here(), here(600)])).toHaveLength(2)
  expect(createReachCheck()(airport, 10, 120_000)).toBe(false)
  clearLocationPrivacyKeys()
  expect(createReachCheck()(airport, 10, 130_000)).toBe(true)
})

it('believes it after some minutes, and then the truth as soon as it comes', () => {
  const places = [here(), here(600), ...Array(6).fill(airport), here(700), here(1300), airport]
  expect(believed(places)).toEqual([here(), here(600), airport, airport, here(700), here(1300)])
})

it.each([
  ['a device that has only wavered there', [airport, { ...airport, lat: 54.893 }, here(), here(600)], 10],
  ['rough positions, which lie anywhere', [here(), here(3000), airport], 4000],
])('believes %s', (_, places, accuracy) => expect(believed(places, accuracy)).toEqual(places))

it('believes a phone that slept on the way, and tells first where it was', () => {
  const isReachable = createReachCheck()
  const told = [here(), here(600), here(600), airport].map((place, index) =>
    isReachable(place, 10, [0, 60_000, 60_000, 900_000][index]!),
  )
  expect(told).not.toContain(false)
})

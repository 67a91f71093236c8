import { expect, it } from 'vitest'
import type { LatLonPair } from '@/navigation/route'
import { at } from '@/navigation/testRoute'
import { routeLabelPlaces } from './routeLabelPlaces'

it('puts the label of a way where no other way runs', () => {
  const [start, end] = [at(0, 0), at(1000, 0)]
  const straight = [start, end]
  const detour = [start, at(600, 0), at(600, 300), at(1000, 300), end]
  const [ofStraight, ofDetour] = routeLabelPlaces([straight, detour])
  expect(ofStraight![1]).toBeGreaterThan(at(600, 0)[1])
  expect(ofDetour![0]).toBeCloseTo(at(0, 300)[0], 4)
  expect(routeLabelPlaces([straight])[0]![1]).toBeCloseTo(at(500, 0)[1], 5)
})

it('puts labels beside each other, and on no sign', () => {
  const street = (north: number) => [at(0, north), at(1000, north)]
  const eastOf = ([, lon]: LatLonPair) =>
    Math.round(1000 * ((lon - at(0, 0)[1]) / (at(1000, 0)[1] - at(0, 0)[1])))
  expect(routeLabelPlaces([street(0), street(100), street(200)]).map(eastOf)).toEqual([500, 200, 800])
  expect(routeLabelPlaces([street(0)], [at(500, 0), at(900, 0)]).map(eastOf)).toEqual([200])
})

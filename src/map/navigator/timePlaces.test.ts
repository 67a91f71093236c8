import { expect, it } from 'vitest'
import { at } from '@/navigation/exampleRoute'
import { timePlaces } from './timePlaces'

it('puts the time of a way where no other way runs', () => {
  const [start, end] = [at(0, 0), at(1000, 0)]
  const straight = [start, end]
  const detour = [start, at(600, 0), at(600, 300), at(1000, 300), end]
  const [ofStraight, ofDetour] = timePlaces([straight, detour])
  expect(ofStraight![1]).toBeGreaterThan(at(600, 0)[1])
  expect(ofDetour![0]).toBeCloseTo(at(0, 300)[0], 4)
  expect(timePlaces([straight])[0]![1]).toBeCloseTo(at(500, 0)[1], 5)
})

/*
 * Checks the planted anchors, how they shrink when accounts are deleted, and how one is rolled
 * back. The tests change state through admin routes or directly through rollBack, then read the
 * same map of anchors again.
 */
import { expect, it } from 'vitest'
import { idOf, keys } from '../../demo'
import { serviceForTest } from '../../testing'
import { confirmedBy, isAbroad, rollBack, type Anchor } from './anchors'

const wifi = (state: { anchors: Map<string, Anchor> }) =>
  [...state.anchors.values()].filter(anchor => anchor.type === 'wifi')

it('has anchors of all kinds, two thirds of them confirmed', async () => {
  const { state } = await serviceForTest()
  const anchors = [...state.anchors.values()]
  expect(anchors).toHaveLength(283)
  // The other 280 lie around the known places.
  expect(anchors.filter(isAbroad)).toHaveLength(3)
  expect(new Set(anchors.map(confirmedBy))).toEqual(new Set(['independent', 'legacy', null]))
  // Four of the six planted patterns count as confirmed. One digit of precision allows a
  // difference of up to 0.05.
  expect(anchors.filter(confirmedBy).length / anchors.length).toBeCloseTo(2 / 3, 1)
})

it('keeps of an anchor what others have told, and nothing when nobody is left', async () => {
  const { administrate, state } = await serviceForTest()
  const anchor = wifi(state).find(({ voters }) => voters.length === 3 && voters.includes(idOf('olga')))!
  const ask = await administrate()
  await ask('DELETE', `/admin/users/${idOf('olga')}`)
  expect(state.anchors.get(anchor.id)!.voters).toHaveLength(2)
  // Two voters are too few, and the observations shrink with them: from at most 41 to 27, far
  // below the 100 that would confirm it alone.
  expect(confirmedBy(anchor)).toBeNull()
  for (const key of keys) if (key !== 'olga') await ask('DELETE', `/admin/users/${idOf(key)}`)
  expect(state.anchors.size).toBe(0)
})

it('rolls an anchor back once', async () => {
  const { state } = await serviceForTest()
  const { bssid } = wifi(state)[0]!
  // The key exists, but under the other type, so nothing is found and nothing deleted.
  expect(() => rollBack(state, 'cell', bssid)).toThrow()
  rollBack(state, 'wifi', bssid)
  expect(wifi(state).some(anchor => anchor.bssid === bssid)).toBe(false)
  expect(() => rollBack(state, 'wifi', bssid)).toThrow()
})

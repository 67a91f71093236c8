import { expect, it } from 'vitest'
import { readHelperProgress } from './progressContract'

const novice = {
  user_id: 7,
  level: 'novice',
  xp: '20',
  xp_to_next_level: 80,
  progress_percent: 20,
  next_level: { key: 'experienced' },
  total_helps: 1,
  rating: 5,
  total_ratings: 1,
  badges: [{ id: 'top-helper', label: 'Топ' }, { id: '_hidden' }, { id: 'x'.repeat(65) }, null],
}
const read = (change: object = {}) => readHelperProgress({ success: true, data: { ...novice, ...change } })

it('reads the progress and leaves out badges that it can’t', () => {
  expect(read()).toMatchObject({ user_id: '7', xp: 20, badges: [{ id: 'top-helper', label: 'Топ' }] })
  expect(read({ level: 'road_hero', next_level: null }).next_level).toBeNull()
  expect(read({ total_helps: null, rating: null, total_ratings: null }).total_helps).toBe(0)
})

it.each([
  ['a novice without a next level', { next_level: null }],
  ['a hero with one', { level: 'road_hero', next_level: { key: 'master' } }],
  ['a level left out', { next_level: { key: 'master' } }],
  ['more than the whole way', { progress_percent: 100.5 }],
  ['parts of a point', { xp: 12.5 }],
  ['nothing where a number is', { xp: '' }],
])('refuses %s', (_, change) => expect(() => read(change)).toThrow('HELPER_PROGRESS_CONTRACT_INVALID'))

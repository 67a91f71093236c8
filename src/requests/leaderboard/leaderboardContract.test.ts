import { expect, it } from 'vitest'
import { readLeaderboard } from './leaderboardContract'

const igor = {
  user_id: 'igor',
  first_name: 'Игорь',
  last_name: null,
  avatar_url: null,
  rating: 4.9,
  helps_count: 31,
  level: 'master',
  xp: '1e3',
  is_verified: true,
  rank: 2,
}
const anna = { ...igor, user_id: 'anna', rank: 5 }
const board = { period: 'Week ', limit: 2, leaderboard: [igor, anna], my_position: null }
const read = (change: object) => readLeaderboard({ success: true, data: { ...board, ...change } })

it('reads the places with gaps between them', () => {
  expect(read({ my_position: { ...anna, rank: 5 } })).toMatchObject({
    period: 'week',
    leaderboard: [{ xp: 1000, last_name: null }, { rank: 5 }],
  })
})

it('keeps the places of people with any name, and of those who were never rated', () => {
  const odd = { ...anna, first_name: 'я'.repeat(4000), last_name: ' ', rating: null, helps_count: null }
  expect(read({ leaderboard: [igor, odd] }).leaderboard[1]).toMatchObject({
    first_name: 'я'.repeat(100),
    last_name: null,
    rating: 0,
    helps_count: 0,
  })
})

it.each([
  ['another period', { period: 'year' }],
  ['more than asked for', { limit: 1 }],
  ['somebody twice', { leaderboard: [igor, { ...anna, user_id: 'igor' }] }],
  ['one place twice', { leaderboard: [igor, { ...anna, rank: 2 }] }],
  ['two places for one person', { my_position: { ...anna, rank: 7 } }],
  ['no own place', { my_position: undefined }],
  ['an id that is a number', { leaderboard: [{ ...igor, user_id: 7 }] }],
  ['too good a rating', { leaderboard: [{ ...igor, rating: 5.01 }] }],
])('refuses %s', (_, change) => expect(() => read(change)).toThrow('LEADERBOARD_CONTRACT_INVALID'))

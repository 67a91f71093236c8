import { expect, it } from 'vitest'
import { parseReadyHelpers, parseUserCardPage } from './userCards'

const id = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`
const igor = { id: id(1), full_name: 'Игорь', avatar_url: null, rating: '4.5', is_online: true }
/** Somebody has come since they were listed. */
const page = (...users: unknown[]) => ({ success: true, users, count: users.length + 1 })

const helper = { ...igor, car_brand: 'Lada', car_model: null, helps_count: 3, skills: ['towing'] }
const olga = { ...helper, id: id(2), is_online: false }
const helpers = {
  success: true,
  helpers: [helper, olga],
  count: 3,
  online_count: 2,
  recently_offline_count: 0,
}

it('gives people with their ratings as numbers', () => {
  expect(parseUserCardPage(page(igor, { ...igor, id: id(2), full_name: '', rating: null }))).toEqual([
    { ...igor, rating: 4.5 },
    { ...igor, id: id(2), full_name: null, rating: null },
  ])
  expect(parseReadyHelpers(helpers)).toEqual([
    { ...helper, rating: 4.5 },
    { ...olga, rating: 4.5 },
  ])
})

it.each([
  ['nothing', null],
  ['only a blank', ' '],
  ['a whole page', 'я'.repeat(4000)],
])('shows everybody, also whoever has written %s of themselves', (_, typed) => {
  const odd = {
    ...olga,
    full_name: typed,
    car_brand: typed,
    car_model: typed,
    helps_count: null,
    skills: null,
  }
  expect(parseUserCardPage(page(igor, odd))).toHaveLength(2)
  expect(parseReadyHelpers({ ...helpers, helpers: [helper, odd] })[1]).toMatchObject({
    full_name: typed?.trim().slice(0, 100) || null,
    helps_count: 0,
    skills: [],
  })
})

it.each([
  ['a refused page', parseUserCardPage, { ...page(), success: false }, 'user page'],
  [
    'a page that is too long',
    parseUserCardPage,
    page(...Array.from({ length: 101 }, (_, at) => ({ ...igor, id: id(at) }))),
    'user page',
  ],
  ['no person', parseUserCardPage, page([]), 'user card'],
  ['a person without an id', parseUserCardPage, page({ ...igor, id: undefined }), 'user card identity'],
  ['a rating above 5', parseUserCardPage, page({ ...igor, rating: 5.01 }), 'user card rating'],
  ['a rating with a sign', parseUserCardPage, page({ ...igor, rating: '+4' }), 'user card rating'],
  ['somebody twice', parseUserCardPage, page(igor, igor), 'duplicate user card'],
  [
    'a skill twice',
    parseReadyHelpers,
    { ...helpers, helpers: [helper, { ...olga, skills: ['towing', 'towing'] }] },
    'helper skills',
  ],
])('refuses %s', (_, parse, reply, subject) =>
  expect(() => parse(reply)).toThrow(
    expect.objectContaining({
      message: `Invalid public profile ${subject} payload`,
      code: 'PUBLIC_PROFILE_CONTRACT_INVALID',
    }),
  ),
)

import { expect, it } from 'vitest'
import { EQUIPMENT } from '../equipment'
import { CAR_TYPES } from '../own/car/carTypes'
import { parseReviews, readOwnReviews } from '../reviews/reviewsContract'
import {
  parseDirectChatAck,
  parseFavoriteAck,
  parseFavoriteStatus,
  parsePublicProfile,
} from './publicProfileContract'

const [IGOR, OTHER] = ['a', 'b'].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [string, string]
const car = { brand: 'Renault', model: null, year: 1886, color: null, type: null, photo_url: null }
const skills = Object.fromEntries(EQUIPMENT.map(name => [name, name === 'has_tools']))
const igor = {
  id: IGOR,
  full_name: 'Игорь',
  avatar_url: null,
  rating: '4.9',
  created_at: '2025-12-01T10:00:00Z',
  is_online: true,
  last_seen: null,
  is_available_to_help: true,
  help_radius_km: 1000,
  is_verified: true,
  license_verified: false,
  total_helps_given: 31,
  car,
  skills,
}
const mutual_helps = { i_helped_friend: 1, friend_helped_me: 2, total: 3 }
const profile = {
  user: igor,
  stats: { requests: 0, helps: 31, avgResponseTime: null },
  is_friend: true,
  friendship_stats: { mutual_helps },
}
const stranger = { ...profile, is_friend: false, friendship_stats: null }
const withUser = (changes: object) => ({ ...profile, user: { ...igor, ...changes } })

const review = { id: OTHER, rating: '3', comment: null, created_at: '2026-12-01T10:00:00Z', rater: null }
const reviews = (...data: object[]) => ({ success: true, data, count: data.length })

const favorite = { id: OTHER, helper_id: IGOR }
const chat = { success: true, chatId: OTHER, otherUser: { id: IGOR } }

const read = (reply: unknown) => parsePublicProfile(reply, IGOR)
const favour = (reply: unknown) => parseFavoriteAck(reply, IGOR, true)

it('gives what is public of a person', () => {
  expect(read(profile)).toEqual({
    user: { ...igor, rating: 4.9 },
    stats: profile.stats,
    isFriend: true,
    friendshipStats: { mutual_helps },
  })
  expect(read(stranger)).toMatchObject({ isFriend: false, friendshipStats: null })
  expect(read(withUser({ car: undefined, help_radius_km: undefined })).user).toMatchObject({
    car: null,
    help_radius_km: null,
  })
  expect(parseReviews(reviews(review))).toEqual([{ ...review, rating: 3 }])
  expect(parseFavoriteStatus({ isFavorite: true })).toBe(true)
  expect(favour({ success: true, favorite, created: false })).toBe(true)
  expect(parseFavoriteAck({ success: true, deleted: false }, IGOR, false)).toBe(false)
  expect(parseDirectChatAck(chat, IGOR)).toBe(OTHER)
})

it.each([
  ['nothing', null],
  ['only a blank', ' '],
  ['a whole page', 'я'.repeat(4000)],
])('shows people and what they say of others, also where somebody has written %s', (_, typed) => {
  const full_name = typed?.trim().slice(0, 100) || null
  const typedCar = { ...car, brand: typed, model: typed, color: typed }
  expect(read(withUser({ full_name: typed, car: typedCar })).user).toMatchObject({ full_name })
  const rater = { id: IGOR, full_name: typed, avatar_url: null }
  expect(parseReviews(reviews({ ...review, comment: typed, rater }))).toMatchObject([
    { rater: { full_name } },
  ])
})

it.each([null, { ...skills, has_tools: null }])('shows somebody who has never filled in anything', skills => {
  const reply = withUser({ rating: null, total_helps_given: null, skills })
  expect(read({ ...reply, stats: { ...profile.stats, helps: null } })).toMatchObject({
    user: { rating: null, total_helps_given: 0, skills: { has_tools: false } },
    stats: { helps: 0 },
  })
})

it.each(CAR_TYPES)('shows whoever drives a car that they call "%s"', type =>
  expect(read(withUser({ car: { ...car, type } })).user.car).toEqual({ ...car, type }),
)

it('shows people what is said of themselves wherever it stands, beside a review that makes no sense', () => {
  const ratings = [
    { ...review, rating: 0 },
    { ...review, created_at: null, rater: { full_name: '' } },
  ]
  for (const reply of [ratings, { ratings }, { success: true, data: { ratings } }]) {
    expect(readOwnReviews(reply)).toMatchObject([{ id: OTHER }])
  }
  expect(() => readOwnReviews({ success: true })).toThrow('Invalid public profile reviews payload')
})

it.each([
  [read, { ...profile, success: false }],
  [parseFavoriteStatus, { success: false, isFavorite: true }],
])('takes no refusal for an answer', (parse, reply) =>
  expect(() => parse(reply)).toThrow(expect.objectContaining({ code: 'REFUSED' })),
)

it.each<[string, (reply: unknown) => unknown, unknown, string]>([
  ['no profile', read, { ...profile, stats: [] }, 'profile'],
  ['somebody else', read, withUser({ id: OTHER }), 'user identity'],
  ['the same id in other letters', read, withUser({ id: IGOR.toUpperCase() }), 'user identity'],
  ['a rating above 5', read, withUser({ rating: 5.01 }), 'user rating'],
  ['a radius of nothing', read, withUser({ help_radius_km: 0 }), 'helper radius'],
  ['a car from before all cars', read, withUser({ car: { ...car, year: 1885 } }), 'car year'],
  ['a kind of car that there is not', read, withUser({ car: { ...car, type: '' } }), 'car type'],
  [
    'a response time that is left out',
    read,
    { ...profile, stats: { requests: 0, helps: 0 } },
    'average response time',
  ],
  ['an unknown friendship', read, { ...profile, is_friend: 1 }, 'friendship status'],
  ['what only friends may know', read, { ...stranger, friendship_stats: {} }, 'friendship privacy'],
  ['a friend without figures', read, { ...profile, friendship_stats: null }, 'friendship statistics'],
  [
    'figures that do not add up',
    read,
    { ...profile, friendship_stats: { mutual_helps: { ...mutual_helps, total: 4 } } },
    'friendship total',
  ],
  ['half a star', parseReviews, reviews({ ...review, rating: 4.5 }), 'review rating'],
  ['a review without a star', parseReviews, reviews({ ...review, rating: 0 }), 'review rating'],
  ['an unknown favourite', parseFavoriteStatus, { isFavorite: 1 }, 'favourite status'],
  [
    'another favourite',
    favour,
    { success: true, favorite: { ...favorite, helper_id: OTHER }, created: true },
    'favourite helper',
  ],
  ['a refusal', favour, { success: false, favorite, created: true }, 'favourite acknowledgement'],
  ['a chat with another person', reply => parseDirectChatAck(reply, OTHER), chat, 'direct chat user'],
])('refuses %s', (_, parse, reply, subject) =>
  expect(() => parse(reply)).toThrow(
    expect.objectContaining({
      message: `Invalid public profile ${subject} payload`,
      code: 'PUBLIC_PROFILE_CONTRACT_INVALID',
    }),
  ),
)

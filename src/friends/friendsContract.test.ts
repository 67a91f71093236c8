import { expect, it } from 'vitest'
import * as contract from './friendsContract'

const [ID, ANNA, IGOR] = [1, 2, 3].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [
  string,
  string,
  string,
]
const anna = { id: ANNA, full_name: 'Анна' }
const request = { id: ID, sender: anna }

it.each<[string, (reply: unknown) => unknown[], object, unknown]>([
  ['friendships', contract.readFriendships, { friendship_id: ID, friend: anna }, { id: ID, friend: anna }],
  ['friends', contract.readFriends, { id: ID, friend: anna }, anna],
  ['friends without a friendship around them', contract.readFriends, anna, anna],
  ['friends with an odd name', contract.readFriends, { friend: { id: ANNA, full_name: 5 } }, { id: ANNA }],
  [
    'those who have been asked',
    contract.readAskedIds,
    { id: ID, user_id: IGOR, friend_id: ANNA, status: 'pending', receiver: anna },
    ANNA,
  ],
  ['requests', contract.readIncomingFriendRequests, request, request],
  [
    'requests of nobody knows whom',
    contract.readIncomingFriendRequests,
    { id: ID, sender: null },
    { id: ID },
  ],
  ['blocked people', contract.readBlockedPeople, { id: ID, blocked_user: anna }, anna],
  ['people who were found', contract.readFoundPeople, anna, anna],
])('reads %s, also from a list without more words, beside a row that makes no sense', (_, read, row, one) => {
  expect(read({ data: [{ id: 'odd' }, row] })).toMatchObject([one])
})

it('takes a reply without a list for a failure, but not where it tells of nobody', () => {
  const reply = { success: true, data: {} }
  expect(() => contract.readFriends(reply)).toThrow('FRIENDS_CONTRACT_INVALID')
  expect(contract.readBlockedPeople(reply)).toEqual([])
  expect(contract.readFoundPeople(reply)).toEqual([])
  expect(() => contract.readBlockedPeople({ success: false })).toThrow('REFUSED')
})

it('gives a friend once who is told twice', () =>
  expect(contract.readFriends([{ friend: anna }, { friend: anna }])).toHaveLength(1))

it.each([
  ['more requests than there are', { data: [request], count: 3 }],
  ['a request that is none at all', { data: [request, null] }],
  ['neither yes nor no', { success: 'maybe', data: [request] }],
])('refuses requests with %s', (_, reply) =>
  expect(() => contract.readIncomingFriendRequests(reply)).toThrow('FRIENDS_CONTRACT_INVALID'),
)

it.each([
  ['friend', { success: true, data: { status: 'accepted' } }],
  ['friend', { success: true, status: 'accepted', data: { id: ID } }],
  ['asked', { success: true, message: 'Заявка отправлена' }],
  ['friend', { success: true, data: { userId: ANNA.toUpperCase(), friend_id: IGOR, status: 'accepted' } }],
])('takes somebody for a %s after %j', (outcome, reply) =>
  expect(contract.readFriendRequestOutcome(reply, ANNA)).toBe(outcome),
)

it.each([
  [
    'the request to somebody else',
    { success: true, data: { user_id: ID, friend_id: IGOR } },
    'somebody else',
  ],
  ['no yes', { data: { user_id: ID, friend_id: ANNA, status: 'pending' } }, 'not confirmed'],
])('takes nobody for asked after %s', (_, reply, why) =>
  expect(() => contract.readFriendRequestOutcome(reply, ANNA)).toThrow(why),
)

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
  [
    'those who have been asked',
    contract.readAskedIds,
    { id: ID, user_id: IGOR, friend_id: ANNA, status: 'pending', receiver: anna },
    ANNA,
  ],
  ['requests', contract.readFriendRequests, request, request],
  ['requests of nobody knows whom', contract.readFriendRequests, { id: ID }, { id: ID }],
  ['blocked people', contract.readBlockedPeople, { id: ID, blocked_user: anna }, anna],
  ['people who were found', contract.readFoundPeople, anna, anna],
])('reads %s, also from a list without more words, beside a row that makes no sense', (_, read, row, one) => {
  expect(read({ data: [{ id: 'odd' }, row] })).toMatchObject([one])
  expect(() => read({ success: true, data: {} })).toThrow('FRIENDS_CONTRACT_INVALID')
})

it('gives a friend once who is told twice', () =>
  expect(contract.readFriends([{ friend: anna }, { friend: anna }])).toHaveLength(1))

it.each([
  ['more requests than there are', { data: [request], count: 3 }],
  ['a request that is none at all', { data: [request, null] }],
  ['neither yes nor no', { success: 'maybe', data: [request] }],
])('refuses requests with %s', (_, reply) =>
  expect(() => contract.readFriendRequests(reply)).toThrow('FRIENDS_CONTRACT_INVALID'),
)

it.each([
  ['friend', { success: true, data: { status: 'accepted' } }],
  ['friend', { success: true, status: 'accepted' }],
  ['asked', { success: true, message: 'Заявка отправлена' }],
])('takes somebody for a %s after %j', (standing, reply) => expect(contract.readAnswer(reply)).toBe(standing))

import { expect, it } from 'vitest'
import { AskedIdsContract, FriendIdsContract, FriendsContract } from './strictLists'

const [ME, ANNA, IGOR] = ['A', 'B', 'C'].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [
  string,
  string,
  string,
]
const list = (...data: object[]) => ({ success: true, data, count: data.length })
const friends = (...people: object[]) => list(...people.map(friend => ({ friend })))
const anna = { id: ANNA, full_name: 'Анна', avatar_url: null, is_available_to_help: true, rating: 5 }
const asked = { id: ME, user_id: ME, friend_id: ANNA, status: 'pending', receiver: { id: ANNA } }

it('knows the friends and who has been asked', () => {
  expect(FriendsContract.read(friends(anna))).toEqual([{ ...anna, id: ANNA.toLowerCase() }])
  expect(FriendsContract.read(friends({ ...anna, full_name: 'я'.repeat(4000) }))).toHaveLength(1)
  expect(FriendIdsContract.read(friends(anna))).toEqual([ANNA.toLowerCase()])
  expect(AskedIdsContract.read(list(asked))).toEqual([ANNA.toLowerCase()])
})

it.each<[string, typeof FriendsContract | typeof FriendIdsContract | typeof AskedIdsContract, object]>([
  ['a refusal', FriendIdsContract, { ...friends(anna), success: false }],
  ['a list that is cut off', FriendIdsContract, { ...friends(anna), count: 2 }],
  ['a broken id', FriendIdsContract, friends({ ...anna, id: 'anna' })],
  ['one friend twice', FriendsContract, friends(anna, { ...anna, id: ANNA.toLowerCase() })],
  ['a friendship that has begun', AskedIdsContract, list({ ...asked, status: 'accepted' })],
  ['another receiver', AskedIdsContract, list({ ...asked, receiver: { id: IGOR } })],
])('refuses the whole list for %s', (_, contract, reply) =>
  expect(() => contract.read(reply)).toThrow('FRIENDS_CONTRACT_INVALID'),
)

it('refuses no friendship for a name that isn’t shown', () =>
  expect(FriendIdsContract.read(friends({ ...anna, full_name: 1 }))).toHaveLength(1))

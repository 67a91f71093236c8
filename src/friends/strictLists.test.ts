import { expect, it } from 'vitest'
import { AskedIds, FriendIds, Friends } from './strictLists'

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
  expect(Friends.read(friends(anna))).toEqual([{ ...anna, id: ANNA.toLowerCase() }])
  expect(FriendIds.read(friends(anna))).toEqual([ANNA.toLowerCase()])
  expect(AskedIds.read(list(asked))).toEqual([ANNA.toLowerCase()])
})

it.each<[string, typeof Friends | typeof FriendIds | typeof AskedIds, object]>([
  ['a refusal', FriendIds, { ...friends(anna), success: false }],
  ['a list that is cut off', FriendIds, { ...friends(anna), count: 2 }],
  ['a broken id', FriendIds, friends({ ...anna, id: 'anna' })],
  ['one friend twice', Friends, friends(anna, { ...anna, id: ANNA.toLowerCase() })],
  ['a name that nobody has', Friends, friends({ ...anna, full_name: 'я'.repeat(201) })],
  ['a friendship that has begun', AskedIds, list({ ...asked, status: 'accepted' })],
  ['another receiver', AskedIds, list({ ...asked, receiver: { id: IGOR } })],
])('refuses the whole list for %s', (_, contract, reply) =>
  expect(() => contract.read(reply)).toThrow('FRIENDS_CONTRACT_INVALID'),
)

it('refuses no friendship for a name that isn’t shown', () =>
  expect(FriendIds.read(friends({ ...anna, full_name: 1 }))).toHaveLength(1))

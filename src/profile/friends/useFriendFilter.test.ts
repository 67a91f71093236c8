import { expect, it } from 'vitest'
import { ref } from 'vue'
import type { Friendship } from '@/friends/friendsContract'
import { friendGroupLabel } from './friendGroups'
import { useFriendFilter } from './useFriendFilter'

const friend = (full_name: string | undefined, group_name?: string) =>
  ({ id: full_name, group_name, friend: { full_name } }) as Friendship
const friends = [friend('Игорь Мельников', 'Клуб'), friend('Ольга', 'Соседи'), friend(undefined)]

it.each<[string | null, string, (string | undefined)[]]>([
  [null, '', ['Игорь Мельников', 'Ольга', undefined]],
  [null, 'МЕЛЬНИКОВ ', ['Игорь Мельников']],
  ['Клуб', '', ['Игорь Мельников']],
  ['Клуб', 'ольга', []],
  ['Семья', '', []],
])('of the group %s with "%s" shows %j', (group, search, names) => {
  const list = useFriendFilter({ entries: ref(friends) })
  list.group.value = group
  list.search.value = search
  expect(list.shown.value.map(({ friend }) => friend.full_name)).toEqual(names)
  expect(list.groups.value.map(({ total }) => total)).toEqual([3, undefined, undefined, 1, undefined])
})

it('keeps the name of a group from elsewhere', () =>
  expect(['Клуб', 'Соседи', null].map(friendGroupLabel)).toEqual(['Клуб', 'Соседи', '']))

import { computed, ref } from 'vue'
import type { FriendList } from '@/friends/useFriendList'
import { searchable } from '@/lib/searchable'
import { FRIEND_GROUPS } from './friendGroups'
import t from './friendsViewTexts'

/** Friends by group and name. */
export function useFriendFilter({ entries: friends }: Pick<FriendList, 'entries'>) {
  /** Null for all of them. */
  const group = ref<string | null>(null)
  const search = ref('')
  const inGroup = (name: string) => friends.value.filter(({ group_name }) => group_name === name)

  const groups = computed(() => [
    { value: null, label: t('group.all'), total: friends.value.length || undefined },
    ...FRIEND_GROUPS.map(({ id, text }) => ({
      value: id,
      label: t(text),
      total: inGroup(id).length || undefined,
    })),
  ])
  const sought = computed(() => searchable(search.value))
  const shown = computed(() =>
    (group.value === null ? friends.value : inGroup(group.value)).filter(({ friend }) =>
      searchable(friend.full_name ?? '').includes(sought.value),
    ),
  )
  return { group, groups, search, sought, shown }
}

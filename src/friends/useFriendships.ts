import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { readAskedIds, readFriends } from './friendsContract'
import { reloadOnFriendshipChange } from './friendshipChanges'
import t from './friendsTexts'
import { AskedIdsContract, FriendIdsContract } from './strictLists'
import { useAddFriend } from './useAddFriend'

export type FriendshipStatus = 'friend' | 'asked' | 'asking' | 'none' | 'unknown'

/**
 * How the signed-in person stands to others, by their ids. Strict is for screens that can say that nobody knows: elsewhere
 * somebody of whom a list makes no sense seems to be a stranger, and may be asked again.
 */
export function useFriendships({ isStrict = false } = {}) {
  const {
    content: known,
    state,
    load,
  } = useLoad(
    run => fetchFriendships(run, isStrict),
    () => t('requestError'),
  )
  const { addFriend: ask, isAsking } = useAddFriend()

  /** Whom the screen shows. */
  const shown = new Set<string>()

  /** Undefined until the first answer. */
  function friendshipWith(id: string | undefined): FriendshipStatus | undefined {
    if (!id) return
    shown.add(id)
    if (isAsking(id)) return 'asking'
    if (known.value) return known.value.get(id) ?? 'none'
    return state.value === 'error' ? 'unknown' : undefined
  }

  async function addFriend(id: string) {
    const friendship = await ask(id)
    if (friendship) known.value = new Map(known.value).set(id, friendship)
    // A list on its way may be the one from before.
    void load()
    return friendship
  }

  // Whoever talks to strangers needs no news of all friends.
  reloadOnFriendshipChange(load, () => !known.value || [...shown].some(id => known.value?.has(id)))
  void load()

  return { friendshipWith, addFriend }
}

async function fetchFriendships(run: Run, isStrict: boolean): Promise<ReadonlyMap<string, FriendshipStatus>> {
  const [friends, asked] = await Promise.all([
    apiService.getFriends(run),
    apiService.getSentFriendRequests(run),
  ])
  const askedIds = isStrict ? AskedIdsContract.read(asked) : readAskedIds(asked)
  const friendIds = isStrict ? FriendIdsContract.read(friends) : readFriends(friends).map(({ id }) => id)
  return new Map([
    ...askedIds.map(id => [id, 'asked'] as const),
    ...friendIds.map(id => [id, 'friend'] as const),
  ])
}

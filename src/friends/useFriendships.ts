import { reactive } from 'vue'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { accepted, failureText } from '@/shell/loading/replies'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { AskedIds, FriendIds, readFriendRequest } from './friendsContract'
import t from './friendsTexts'

export type Standing = 'friend' | 'asked' | 'asking' | 'none' | 'unknown'

/** How the signed-in person stands to others, by their ids. */
export function useFriendships() {
  const toast = useToast()
  const { content: known, state, load } = useLoad(fetchFriendships, () => t('requestError'))
  const asking = reactive(new Set<string>())

  /** Undefined until the first answer. */
  function friendshipWith(id: string | undefined): Standing | undefined {
    if (!id) return
    if (asking.has(id)) return 'asking'
    if (known.value) return known.value.get(id) ?? 'none'
    return state.value === 'error' ? 'unknown' : undefined
  }

  /** Gives what has become of it; undefined after a failure, which is told here. */
  async function addFriend(id: string) {
    if (asking.has(id)) return
    asking.add(id)
    try {
      const friendship = readFriendRequest(accepted(await apiService.sendFriendRequest(id)), id)
      known.value = new Map(known.value).set(id, friendship)
      return friendship
    } catch (error) {
      if (!isCancellationError(error))
        toast.error(failureText(error, t('requestError')), t('requestErrorTitle'))
    } finally {
      asking.delete(id)
      // The service may have it although the reply was lost, and a list on its way may be the one from before.
      void load()
    }
  }

  useSocketEvents({ friend_request_accepted: load, 'socket:connected': load })
  void load()

  return { friendshipWith, addFriend }
}

async function fetchFriendships(run: Run): Promise<ReadonlyMap<string, Standing>> {
  const [friends, asked] = await Promise.all([
    apiService.getFriends(run),
    apiService.getSentFriendRequests(run),
  ])
  return new Map([
    ...AskedIds.read(asked).map(id => [id, 'asked'] as const),
    ...FriendIds.read(friends).map(id => [id, 'friend'] as const),
  ])
}

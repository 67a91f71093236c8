import { ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { accepted, failureText } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import { FriendIds, readFriendRequest } from './friendsContract'
import t from './friendsTexts'

export type Friendship = 'friend' | 'asked' | 'asking'

/** How the person stands to their helpers, by the helper's id. */
export function useFriendships() {
  const toast = useToast()
  const friendships = ref<Record<string, Friendship>>({})

  async function load() {
    try {
      for (const id of FriendIds.read(await apiService.getFriends())) friendships.value[id] = 'friend'
    } catch (error) {
      if (!isCancellationError(error)) logger.warn('The friends could not be loaded', error)
    }
  }
  useSocketEvents({ friend_request_accepted: load, 'socket:connected': load })
  void load()

  async function addFriend(helperId: string) {
    friendships.value[helperId] = 'asking'
    try {
      const status = readFriendRequest(accepted(await apiService.sendFriendRequest(helperId)), helperId)
      friendships.value[helperId] = status === 'accepted' ? 'friend' : 'asked'
    } catch (error) {
      delete friendships.value[helperId]
      if (isCancellationError(error)) return
      toast.error(failureText(error, t('requestError')), t('requestErrorTitle'))
    }
  }

  return { friendships, addFriend }
}

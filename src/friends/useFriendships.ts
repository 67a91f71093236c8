import { ref } from 'vue'
import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { accepted, failureText } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import t from './friendsTexts'

export type Friendship = 'friend' | 'asked' | 'asking'

/** How the person stands to their helpers, by the helper's id. */
export function useFriendships() {
  const toast = useToast()
  const friendships = ref<Record<string, Friendship>>({})

  async function load() {
    try {
      const { data } = accepted(await apiService.getFriends())
      for (const row of Array.isArray(data) ? data : []) {
        const id = asRecord(asRecord(row).friend).id ?? asRecord(row).id
        if (id) friendships.value[String(id)] = 'friend'
      }
    } catch (error) {
      if (!isCancellationError(error)) logger.warn('The friends could not be loaded', error)
    }
  }
  useSocketEvents({ friend_request_accepted: load, 'socket:connected': load })
  void load()

  async function addFriend(helperId: string) {
    friendships.value[helperId] = 'asking'
    try {
      const reply = accepted(await apiService.sendFriendRequest(helperId))
      const status = asRecord(reply.data).status ?? reply.status
      friendships.value[helperId] = status === 'accepted' ? 'friend' : 'asked'
    } catch (error) {
      delete friendships.value[helperId]
      if (isCancellationError(error)) return
      toast.error(failureText(error, t('requestError')), t('requestErrorTitle'))
    }
  }

  return { friendships, addFriend }
}

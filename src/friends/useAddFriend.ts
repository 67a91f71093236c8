import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { failureText } from '@/shell/errorTexts/failureText'
import { useToast } from '@/shell/toasts/useToast'
import { createPendingActionSet } from './friendActionsCore'
import { readFriendRequestOutcome, readFriends } from './friendsContract'
import { announceFriendshipChange } from './friendshipChanges'
import t from './friendsTexts'

/** Asks people to be friends, by their ids. */
export function useAddFriend(errorTitle = () => t('requestErrorTitle')) {
  const toast = useToast()
  const asking = createPendingActionSet()

  /** Gives what has become of it; undefined after a failure, which is told here. */
  async function addFriend(id: string): Promise<'friend' | 'asked' | undefined> {
    if (!asking.begin(id)) return
    try {
      return readFriendRequestOutcome(await apiService.sendFriendRequest(id), id)
    } catch (error) {
      // Asked before, perhaps on another device, or friends by now.
      if (statusOf(error) === 409) return (await isFriend(id)) ? 'friend' : 'asked'
      if (isCancellationError(error)) return
      // One of the two has blocked the other.
      const isRefused = statusOf(error) === 403
      toast.error(isRefused ? t('requestRefused') : failureText(error, t('requestError')), errorTitle())
    } finally {
      asking.end(id)
      // The service may have it although the reply was lost.
      announceFriendshipChange()
    }
  }
  return { addFriend, isAsking: asking.isPending }
}

const isFriend = async (id: string) =>
  apiService.getFriends().then(
    reply => readFriends(reply).some(friend => friend.id === id.toLowerCase()),
    () => false,
  )

import { ignoreDoublePress } from '@/lib/ignoreDoublePress'
import { apiService } from '@/server/api/apiService'
import { acknowledged } from '@/server/api/replies'
import { isCancellationError } from '@/server/api/requestErrors'
import { useOwnList } from '@/shell/loading/useOwnList'
import { useToast } from '@/shell/toasts/useToast'
import { createPendingActionSet, friendActionErrorMessage } from './friendActionsCore'
import { readIncomingFriendRequests, type FriendRequest } from './friendsContract'
import { announceFriendshipChange, onFriendshipChange } from './friendshipChanges'
import t from './friendsTexts'

/** Who wants to be a friend of the signed-in person, and what they answer. */
export function useIncomingFriendRequests() {
  const toast = useToast()
  const list = useOwnList<FriendRequest>(
    async run => readIncomingFriendRequests(await apiService.getPendingFriendRequests(run)),
    { goInSilence: true, newcomers: 'last' },
  )
  onFriendshipChange(list.reload)

  const answering = createPendingActionSet()
  /** Whether the service has taken the answer. What becomes of it is told here. */
  async function answer({ id }: Pick<FriendRequest, 'id'>, choice: 'accept' | 'reject') {
    if (!answering.begin(id)) return false
    const send = choice === 'accept' ? apiService.acceptFriendRequest : apiService.rejectFriendRequest
    try {
      acknowledged(await send(id))
      list.remove(id)
      // Somebody else's request stands there now.
      ignoreDoublePress(performance.now())
      if (choice === 'accept') toast.success(t('acceptSuccess'), t('acceptSuccessTitle'))
      return true
    } catch (error) {
      if (!isCancellationError(error))
        toast.error(friendActionErrorMessage(error, t(`${choice}Error`)), t(`${choice}ErrorTitle`))
      return false
    } finally {
      answering.end(id)
      announceFriendshipChange()
    }
  }
  return { ...list, answer, isAnswering: answering.isPending }
}
export type IncomingFriendRequests = ReturnType<typeof useIncomingFriendRequests>

import { computed, ref } from 'vue'
import { readBlockedPeople } from '@/friends/friendsContract'
import { setBlocked } from '@/friends/setBlocked'
import { withDeadline } from '@/lib/withDeadline'
import { fetchOngoingHelpWith } from '@/requests/fetchOngoingHelpWith'
import { apiService } from '@/server/api/apiService'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './publicProfileTexts'

/** Whether the signed-in person wants nothing more of somebody. Blocking asks first. */
export function useBlock(userId: string, isOwn: boolean) {
  const toast = useToast()
  /** Null until it is known. */
  const { content: isBlocked, load } = useLoad(
    async run => !isOwn && includes(await apiService.getBlockedUsers(run), userId),
    () => t('blockFailed'),
  )
  // Only the person changes it, though perhaps in another window.
  keepUpToDate(load, { ask: () => {} })
  void load()

  const isAsking = ref(false)
  /** One of the two may be on the way to the other: a block ends no help. On a bad line it doesn't wait for that. */
  const help = useLoad(run => withDeadline(10_000, () => fetchOngoingHelpWith(userId, run)))
  const change = useSending<boolean>(
    async (_, isWanted) => {
      try {
        await setBlocked(userId, isWanted)
        isBlocked.value = isWanted
      } finally {
        void load()
      }
      isAsking.value = false
      toast.success(t(isWanted ? 'blocked' : 'unblocked'), t('blockTitle'))
    },
    () => t('blockFailed'),
    (_, words) => {
      if (isAsking.value) return words
      toast.error(words, t('blockTitle'))
    },
  )
  function ask() {
    change.error.value = ''
    isAsking.value = true
    void help.load()
  }
  return {
    isBlocked,
    isAsking,
    help: help.content,
    isChecking: computed(() => isAsking.value && help.state.value === 'loading'),
    isChanging: change.isSending,
    error: change.error,
    ask,
    block: () => change.send(true),
    unblock: () => change.send(false),
  }
}

const includes = (reply: unknown, userId: string) => readBlockedPeople(reply).some(({ id }) => id === userId)

import { computed, ref } from 'vue'
import { useBlockedPeople } from '@/friends/useBlockedPeople'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './publicProfileTexts'

/** Whether the signed-in person wants nothing more of somebody. Blocking asks first. */
export function useBlock(userId: string) {
  const toast = useToast()
  const people = useBlockedPeople()
  /** Null until it is known. */
  const isBlocked = computed(() => (people.state.value === 'ready' ? Boolean(people.find(userId)) : null))
  const isAsking = ref(false)

  const change = useSending<boolean>(
    async (_, isWanted) => {
      await (isWanted ? people.block({ id: userId, full_name: undefined }) : people.unblock(userId))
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
  }
  return {
    isBlocked,
    isAsking,
    isChanging: change.isSending,
    error: change.error,
    ask,
    block: () => change.send(true),
    unblock: () => change.send(false),
  }
}

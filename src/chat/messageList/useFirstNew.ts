import { shallowRef, watch } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { CallOutcome, keyOfReason } from '../calls/callOutcome'
import type { Chat } from '../conversation/chat'
import { useIsLooking } from '../room/useIsLooking'
import { rowKey } from './listRows'

/** What was written while the person was away comes within this time, in milliseconds. */
const CATCHING_UP = 3000

/** Whoever has taken or declined a call knows of it. */
const isKnownCall = ({ metadata }: ChatMessage) =>
  metadata?.kind === 'call' &&
  (metadata.outcome_status === CallOutcome.CONNECTED ||
    metadata.outcome_status === CallOutcome.SILENT ||
    keyOfReason(metadata.reason) === 'rejected')

/**
 * The first message that the person hadn't read when they came. It stays the first one while they read, until they come
 * again. `found` is told of it.
 */
export function useFirstNew({ messages, history, reading }: Chat, found: (key: string) => void) {
  const first = shallowRef<string | null>(null)
  const isLooking = useIsLooking()
  let hasCome = Infinity
  watch(isLooking, looks => {
    if (!looks) return
    first.value = null
    hasCome = Date.now() + CATCHING_UP
  })
  watch([messages.list, history.state, isLooking], () => {
    if (first.value || !isLooking.value || history.state.value === 'loading' || Date.now() > hasCome) return
    const message = messages.list.value.find(message => reading.isUnread(message) && !isKnownCall(message))
    if (message) found((first.value = rowKey(message)))
    hasCome = Math.min(hasCome, Date.now() + CATCHING_UP)
  })
  return first
}

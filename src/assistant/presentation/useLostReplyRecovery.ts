import { ref, watch, type Ref } from 'vue'
import type { AssistantHistoryState } from './useHistory'

const PAUSE_MS = 5000
/** The service answers within a minute, or not at all. */
const MOST_LOOKS = 12

/**
 * A question that was sent and has got no reply may be answered all the same: the service keeps that with the conversation.
 * There it is looked for while the dialog is open, so that nobody has to ask twice.
 */
export function useLostReplyRecovery(
  history: AssistantHistoryState,
  isOpen: Readonly<Ref<boolean>>,
  found: (question: string) => void,
) {
  const question = ref('')
  let known: ReadonlySet<string> = new Set()

  watch(history.turns, turns => {
    const asked = question.value
    // Before the last one stand those of other days, which may have come late.
    const last = turns.at(-1)
    if (!asked || last?.question !== asked || known.has(last.turnId)) return
    question.value = ''
    found(asked)
  })
  watch(
    () => isOpen.value && question.value !== '',
    (isWanted, _, onCleanup) => {
      if (!isWanted) return
      let looks = 0
      const timer = setInterval(look, PAUSE_MS)
      function look() {
        void history.loadAssistantConversation()
        if (++looks === MOST_LOOKS) clearInterval(timer)
      }
      look()
      onCleanup(() => clearInterval(timer))
    },
  )

  return {
    /** Before a question is sent: what is there by now isn't its answer. */
    begin() {
      question.value = ''
      known = new Set(history.turns.value.map(({ turnId }) => turnId))
    },
    lookFor: (asked: string) => void (question.value = asked),
  }
}

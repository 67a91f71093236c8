import { computed, shallowRef } from 'vue'
import * as v from 'valibot'
import { lenientList, object } from '@/lib/defineContract'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isUnanswered } from '@/server/api/requestErrors'
import type { AssistantActionProposal } from '../delivery/deliveryEnvelope'

const filled = v.pipe(v.string(), v.nonEmpty())
const Turn = object({ turnId: v.string(), question: filled, answer: filled })
/** A question with its answer. */
interface AssistantConversationTurn extends v.InferOutput<typeof Turn> {
  /** The calls for help that the answer has proposed here. The service doesn't keep them. */
  emergencyCalls?: readonly AssistantActionProposal[]
}
const Conversation = object({ assistant: object({ turns: lenientList(Turn) }) })

const readTurns = (reply: unknown) => {
  const { success, output } = v.safeParse(Conversation, reply)
  return success ? output.assistant.turns : []
}

/** What was asked and answered before: as the service keeps it, and what has come since the dialog was opened. */
export function useHistory({ isKept }: { isKept: () => boolean }) {
  const kept = shallowRef<readonly AssistantConversationTurn[]>([])
  const since = shallowRef<readonly AssistantConversationTurn[]>([])
  const loading = useLatest()

  /** Without a word from the service, what has been read goes on standing there. */
  async function loadAssistantConversation() {
    const run = loading.start()
    if (!isKept()) {
      kept.value = []
      return
    }
    try {
      const turns = readTurns(await apiService.getAssistantConversation())
      if (run.current) kept.value = turns
    } catch (failure) {
      if (run.current && !isUnanswered(failure)) kept.value = []
    }
  }

  return {
    turns: computed(() => {
      const here = new Map(since.value.map(turn => [turn.turnId, turn]))
      const known = kept.value.map(turn => here.get(turn.turnId) ?? turn)
      return [...known, ...since.value.filter(turn => !known.includes(turn))]
    }),
    /** The service keeps something that can be forgotten. */
    hasKept: computed(() => kept.value.length > 0),
    loadAssistantConversation,
    add: (turn: AssistantConversationTurn) => void (since.value = [...since.value, turn]),
    /** The dialog is closed. */
    leave: () => void (since.value = []),
    /** Also what is only on its way here. */
    clear() {
      loading.end()
      kept.value = []
      since.value = []
    },
  }
}
export type AssistantHistoryState = ReturnType<typeof useHistory>

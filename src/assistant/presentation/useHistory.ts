import { computed, shallowRef } from 'vue'
import * as v from 'valibot'
import { object, readable } from '@/lib/defineContract'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'

const filled = v.pipe(v.string(), v.nonEmpty())
const Turn = object({ turnId: v.string(), question: filled, answer: filled })
/** A question with its answer. */
export type AssistantConversationTurn = v.InferOutput<typeof Turn>
const Conversation = object({ assistant: object({ turns: readable(Turn) }) })

/** What was asked and answered before: as the service keeps it, and what has come since the dialog was opened. */
export function useHistory({ isKept }: { isKept: () => boolean }) {
  const kept = shallowRef<readonly AssistantConversationTurn[]>([])
  const since = shallowRef<readonly AssistantConversationTurn[]>([])
  const loading = useLatest()

  async function loadAssistantConversation() {
    const run = loading.start()
    const reply = isKept() ? await apiService.getAssistantConversation().catch(() => null) : null
    if (!run.current) return
    const { success, output } = v.safeParse(Conversation, reply)
    kept.value = success ? output.assistant.turns : []
  }

  return {
    turns: computed(() => {
      const known = new Set(kept.value.map(({ turnId }) => turnId))
      return [...kept.value, ...since.value.filter(({ turnId }) => !known.has(turnId))]
    }),
    loadAssistantConversation,
    add: (turn: AssistantConversationTurn) => void (since.value = [...since.value, turn]),
    /** The dialog is closed. */
    leave: () => void (since.value = []),
  }
}
export type History = ReturnType<typeof useHistory>

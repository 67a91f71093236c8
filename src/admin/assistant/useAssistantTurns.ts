import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { interfaceLocale } from '@/lib/texts'
import { useNow } from '@/lib/useNow'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { protectDraft } from '@/shell/recovery/typing'
import { adminAssistantErrorText } from './adminAssistantErrorKey'
import type { AssistantDesign } from './assistantContracts'
import t from './assistantTexts'
import type { DesignId } from './designs'
import { beginTurn, readStoredTurns, recoverTurn, type DeliveredAnswer } from './turnClient'

interface Question {
  designId: DesignId
  /** Of one that was sent before: its answer is fetched, and nothing is asked. */
  requestId?: string
}

/** The question that is under way, what has come of it, and those of the last 24 hours. */
export function useAssistantTurns(designs: Readonly<Ref<AssistantDesign[]>>) {
  const isOffered = ({ designId }: Question) => designs.value.some(({ id }) => id === designId)

  const saved = useLoad(readStoredTurns, () => t('recovery.listUnavailable'), fallbackTextOnly)
  const turns = computed(() => (saved.content.value ?? []).filter(isOffered))
  void saved.load()

  const answer = shallowRef<DeliveredAnswer | null>(null)
  const ending = ref<'missing' | 'stopped' | null>(null)
  const { isSending, onItsWay, error, send, end } = useSending(
    async (run, { designId, requestId }: Question) => {
      answer.value = ending.value = null
      const { signal } = run
      try {
        const delivered = await (requestId ? recoverTurn(requestId, signal) : beginTurn(designId, signal))
        if (!run.current) return
        answer.value = delivered
        if (!delivered) ending.value = 'missing'
      } finally {
        await saved.load()
      }
    },
    () => '',
    adminAssistantErrorText,
  )
  function stop() {
    end()
    ending.value = 'stopped'
  }
  /** Answers come in the language of the screen. */
  watch(interfaceLocale, () => {
    end()
    answer.value = ending.value = null
  })

  /** Sends people to the saved requests only when there is one to check. */
  const notice = computed(() => {
    const isUnconfirmed = turns.value.some(({ state }) => state !== 'acknowledged')
    if (ending.value === 'missing') return t('recovery.unconfirmed')
    if (ending.value === 'stopped') return t(isUnconfirmed ? 'delivery.cancelled' : 'delivery.stopped')
    return error.value && isUnconfirmed ? t('delivery.unconfirmed') : ''
  })

  const now = useNow(10_000)
  /** As long as it may be read. */
  const shown = computed(() => {
    const { value } = answer
    return value && value.expiresAt > now.value && isOffered(value) ? value : null
  })
  protectDraft(() => Boolean(isSending.value || shown.value || error.value || notice.value))

  return {
    saved,
    turns,
    isBusy: isSending,
    asked: onItsWay,
    error,
    notice,
    answer: shown,
    ask: send,
    stop,
  }
}

import { computed, ref, shallowRef, watch } from 'vue'
import { hasCode } from '@/lib/codedError'
import { interfaceLocale } from '@/lib/texts'
import { useNow } from '@/lib/useNow'
import { inOwnWords, useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { hasAdminPermission } from '../access/adminAccess'
import { adminProfile } from '../access/adminSession'
import { adminErrorKey } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { CONTRACT_INVALID, isReady, parseContext, parseDesigns } from './assistantContracts'
import t from './assistantTexts'
import { CONTEXT_PATHS, type DesignId } from './designs'
import { beginTurn, listTurns, recoverTurn, type DeliveredAnswer } from './turnClient'

const usualErrorKey = adminErrorKey()

/** What goes wrong with a question and has no status is too varied for words of its own. */
export function adminAssistantErrorKey(failure: unknown) {
  const key = usualErrorKey(failure)
  return key === 'error.invalidResponse' && !hasCode(failure, CONTRACT_INVALID) ? 'error.generic' : key
}
const explain = (failure: unknown) => t(adminAssistantErrorKey(failure))

interface Question {
  designId: DesignId
  /** Of a question that was sent before: its answer is fetched, and nothing is asked. */
  requestId?: string
}

/** What an administrator can ask the assistant for, and what has come of it. */
export function useAdminAssistant() {
  const manifest = useLoad(
    async ({ signal }) => parseDesigns(await adminRequest('/admin/assistant/design', { signal })),
    explain,
    inOwnWords,
  )
  /** Whatever needs a right that is lost by now is gone at once, and so are its questions and answers. */
  const designs = computed(() =>
    (manifest.content.value ?? []).filter(({ requiredPermission }) =>
      hasAdminPermission(adminProfile.value, requiredPermission),
    ),
  )
  const isOffered = ({ designId }: Question) => designs.value.some(({ id }) => id === designId)

  const chosenId = ref<DesignId>()
  const design = computed(() => designs.value.find(({ id }) => id === chosenId.value) ?? designs.value[0])

  const context = useLoad(
    async ({ signal }) => {
      const owner = design.value?.contextOwner
      const path = owner && CONTEXT_PATHS[owner]
      if (!path) return null
      return parseContext(await adminRequest(`/admin/assistant/context/${path}`, { signal }), owner)
    },
    explain,
    inOwnWords,
  )
  watch(design, () => void context.load())
  const counters = computed(() => {
    const { value } = context.content
    return value?.contextOwner === design.value?.contextOwner ? value?.groups : null
  })

  const saved = useLoad(listTurns, () => t('recovery.listUnavailable'), inOwnWords)
  const turns = computed(() => (saved.content.value ?? []).filter(isOffered))

  const answer = shallowRef<DeliveredAnswer | null>(null)
  const ending = ref<'missing' | 'stopped' | null>(null)
  const asking = useSending(
    async (run, { designId, requestId }: Question) => {
      answer.value = ending.value = null
      try {
        const delivered = await (requestId
          ? recoverTurn(requestId, run.signal)
          : beginTurn(designId, run.signal))
        if (!run.current) return
        answer.value = delivered
        if (!delivered) ending.value = 'missing'
      } finally {
        await saved.load()
      }
    },
    () => t('error.generic'),
    explain,
  )
  function stop() {
    asking.end()
    ending.value = 'stopped'
  }

  /** People are sent to the saved requests only when there is one to check. */
  const notice = computed(() => {
    const isUnconfirmed = turns.value.some(({ state }) => state !== 'acknowledged')
    if (ending.value === 'missing') return t('recovery.unconfirmed')
    if (ending.value === 'stopped') return t(isUnconfirmed ? 'delivery.cancelled' : 'delivery.stopped')
    return asking.error.value && isUnconfirmed ? t('delivery.unconfirmed') : ''
  })

  /** Answers come in the language of the screen. */
  watch(interfaceLocale, () => {
    asking.end()
    answer.value = ending.value = null
    void manifest.load()
  })
  void manifest.load()
  void saved.load()

  const now = useNow(10_000)
  return {
    manifest,
    designs,
    design,
    chosenId,
    context,
    counters,
    saved,
    turns,
    /** As long as it may be read. */
    answer: computed(() => {
      const { value } = answer
      return value && value.expiresAt > now.value && isOffered(value) ? value : null
    }),
    notice,
    asking,
    stop,
    mayAsk: computed(
      () =>
        Boolean(design.value && isReady(design.value) && counters.value) &&
        context.state.value === 'ready' &&
        !asking.isSending.value,
    ),
  }
}

import { computed, reactive, ref, watch } from 'vue'
import { createResendKey } from '@/lib/resendKey'
import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { accepted } from '@/shell/loading/replies'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'
import {
  buildSupportAiConsent,
  buildSupportTicketCreate,
  canonicalSupportPayload,
  createSupportIdempotencyKey,
  hasActiveSupportAiConsent,
  parseSupportTicketAck,
  SUPPORT_CATEGORIES,
  type SupportCategory,
} from './supportTicketContract'
import { keptDraft } from './ticketDraft'
import { useStep } from './useStep'

const LEAST = 3

/** Goes with the draft. */
const KEPT_KEY = `${STORE_PERSISTENCE_PREFIX}newTicketKey`

/** What somebody is about to write to support. It stays while they look at the list, and what is being sent goes on. */
export function useNewTicket(isShown: () => boolean, sent: () => void) {
  const toast = useToast()
  const kept = keptDraft()
  const draft = reactive({ ...kept.read(), allowsAi: false })
  watch(draft, kept.write)
  protectDraft(() => Boolean(draft.subject || draft.message))
  const missing = computed(() => {
    if (draft.subject.trim().length < LEAST) return 'subject'
    return draft.message.trim().length < LEAST ? 'message' : null
  })

  const resendKey = createResendKey(createSupportIdempotencyKey, KEPT_KEY)
  const sending = useStep(deliver, { isShown })
  async function deliver() {
    const { allowsAi, ...written } = draft
    const words = buildSupportTicketCreate(written)
    const ai_consent = buildSupportAiConsent(allowsAi)
    // The same words are the same ticket, though the question about the AI is asked anew at each look.
    const key = resendKey.of(canonicalSupportPayload(words))
    const ticket = parseSupportTicketAck(
      accepted(await apiService.createSupportTicket({ ...words, ai_consent }, key)),
    )
    // An earlier attempt may have brought another answer to it.
    if (hasActiveSupportAiConsent(ticket) !== allowsAi)
      accepted(await apiService.setSupportAiConsent(ticket.id, ai_consent))
    resendKey.forget()
    Object.assign(draft, { subject: '', message: '', allowsAi: false })
    toast.success(t('created'))
    sent()
  }
  // Each new look at the form asks anew.
  watch(isShown, () => sending.isSending.value || (draft.allowsAi = false))

  const categories = useCategories()
  watch(categories, known => {
    if (!known.includes(draft.category)) draft.category = known[0]!
  })
  return { draft, missing, sending, categories }
}
export type NewTicket = ReturnType<typeof useNewTicket>

/** What the service takes now, as far as this version has words for it. */
function useCategories() {
  const categories = ref<readonly SupportCategory[]>(SUPPORT_CATEGORIES)
  async function load() {
    const reply = asRecord(await apiService.getSupportCategories())
    const told = asRecord(reply.data).categories ?? reply.categories
    const known = SUPPORT_CATEGORIES.filter(category => Array.isArray(told) && told.includes(category))
    if (known.length) categories.value = known
  }
  load().catch(error => logger.warn('The categories of support could not be loaded', error))
  return categories
}

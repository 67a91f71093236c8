import { computed, reactive, ref, watch } from 'vue'
import { createResendKey } from '@/lib/resendKey'
import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { accepted } from '@/shell/loading/replies'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'
import {
  buildSupportTicketCreate,
  canonicalSupportPayload,
  createSupportIdempotencyKey,
  SUPPORT_CATEGORIES,
  type SupportCategory,
} from './supportTicketContract'
import { useStep } from './useStep'

const LEAST = 3

/** What somebody is about to write to support. It stays while they look at the list, and what is being sent goes on. */
export function useNewTicket(isShown: () => boolean, sent: () => void) {
  const toast = useToast()
  const draft = reactive({
    category: SUPPORT_CATEGORIES[0] as SupportCategory,
    subject: '',
    message: '',
    allowsAi: false,
  })
  protectDraft(() => Boolean(draft.subject || draft.message))
  const missing = computed(() => {
    if (draft.subject.trim().length < LEAST) return 'subject'
    return draft.message.trim().length < LEAST ? 'message' : null
  })

  const resendKey = createResendKey(createSupportIdempotencyKey)
  const sending = useStep(deliver, { isShown })
  async function deliver() {
    const { allowsAi, ...written } = draft
    const ticket = buildSupportTicketCreate({ ...written, ai_consent: { enabled: allowsAi } })
    accepted(await apiService.createSupportTicket(ticket, resendKey.of(canonicalSupportPayload(ticket))))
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

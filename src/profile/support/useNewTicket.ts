import { computed, ref, watch } from 'vue'
import { apiService } from '@/server/api/apiService'
import { accepted, readReplyList } from '@/server/api/replies'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'
import {
  buildSupportAiConsent,
  buildSupportTicketCreate,
  canonicalSupportPayload,
  hasActiveSupportAiConsent,
  parseSupportTicketAck,
  SUPPORT_CATEGORIES,
  tryOrUndefined,
  type SupportCategory,
} from './supportTicketContract'
import { isNewTicket, NEW_TICKET, ticketDraftFor } from './ticketDraft'
import { useTicketAction } from './useTicketAction'

const LEAST = 3

/** What somebody is about to write to support. It stays while they look at the list, and what is being sent goes on. */
export function useNewTicket(shown: () => string | undefined, sent: (form: string) => void) {
  const toast = useToast()
  /** The one that is open, or was last. */
  const form = ref(NEW_TICKET)
  const isShown = () => shown() === form.value
  const draft = computed(() => ticketDraftFor(form.value).words)
  const allowsAi = ref(false)
  protectDraft(() => Boolean(draft.value.message)) // a complaint brings its subject along
  const missing = computed(() => {
    if (draft.value.subject.trim().length < LEAST) return 'subject'
    return draft.value.message.trim().length < LEAST ? 'message' : null
  })

  const sending = useTicketAction(deliver, { isShown })
  async function deliver() {
    const from = form.value
    const { words, resendKey } = ticketDraftFor(from)
    const ticket = buildSupportTicketCreate(words)
    const isAllowed = allowsAi.value
    const ai_consent = buildSupportAiConsent(isAllowed)
    // The same words are the same ticket, though the question about the AI is asked anew at each look.
    const key = resendKey.of(canonicalSupportPayload(ticket))
    const reply = accepted(await apiService.createSupportTicket({ ...ticket, ai_consent }, key))
    const known = tryOrUndefined(() => parseSupportTicketAck(reply))
    // An earlier attempt may have brought another answer to it.
    if (known && hasActiveSupportAiConsent(known) !== isAllowed)
      accepted(await apiService.setSupportAiConsent(known.id, ai_consent))
    resendKey.forget()
    Object.assign(words, { subject: '', message: '' })
    toast.success(t('created'))
    sent(from)
  }
  watch(
    shown,
    now => {
      if (now && isNewTicket(now)) form.value = now
      // Each new look at the form asks anew.
      if (!sending.isSending.value) allowsAi.value = false
    },
    { immediate: true },
  )

  const categories = useCategories()
  watch([categories, draft], ([known]) => {
    if (!known.includes(draft.value.category)) draft.value.category = known[0]!
  })
  return { draft, allowsAi, missing, sending, categories }
}
export type NewTicket = ReturnType<typeof useNewTicket>

/** What the service takes now, as far as this version has words for it. */
function useCategories() {
  const categories = ref<readonly SupportCategory[]>(SUPPORT_CATEGORIES)
  async function load() {
    const told = readReplyList(await apiService.getSupportCategories(), 'categories')
    const known = SUPPORT_CATEGORIES.filter(category => told?.includes(category))
    if (known.length) categories.value = known
  }
  load().catch(error => logger.warn('The categories of support could not be loaded', error))
  return categories
}

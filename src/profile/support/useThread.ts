import { computed, ref, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { createResendKey } from '@/lib/resendKey'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { accepted, failureText } from '@/shell/loading/replies'
import { useLoad } from '@/shell/loading/useLoad'
import { useSteps } from '@/shell/loading/useSteps'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'
import {
  buildSupportAiConsent,
  buildSupportReply,
  canonicalSupportPayload,
  createSupportIdempotencyKey,
  hasActiveSupportAiConsent,
  isSupportTicketOpen,
  parseSupportMessageAck,
  parseSupportTicketAck,
  parseSupportTicketDetail,
  type SupportTicket,
} from './supportTicketContract'
import { useStep } from './useStep'
import { useSupportNews, type Tickets } from './useTickets'

/** One ticket with all that was written, and what the person can do with it. */
export function useThread(ticketId: string, tickets: Tickets) {
  const { content, state, errorTitle, load } = useLoad(
    async run => parseSupportTicketDetail(await apiService.getSupportTicket(ticketId, run)),
    () => t('error'),
  )
  const ticket = computed(() => content.value?.ticket)
  const messages = computed(() => content.value?.messages ?? [])
  const reload = mergedReload(load)
  useSupportNews(reload)
  keepUpToDate(reload)
  void load()

  /** What the service has confirmed, at once. To a step sent again it confirms how things stood the first time. */
  function show(changed: SupportTicket, written = messages.value) {
    content.value = { ticket: changed, messages: written }
    void load()
    void tickets.reload()
  }
  /** The refusal may mean that support has closed the ticket, a lost answer that all has been done. */
  function explain(failure: unknown, fallback: string) {
    void load()
    return failureText(failure, fallback)
  }

  watch(ticket, async now => {
    if (!now?.user_unread_count || document.hidden) return
    try {
      await apiService.markSupportTicketRead(ticketId)
      tickets.update(ticketId, entry => Object.assign(entry, { user_unread_count: 0 }))
    } catch (error) {
      logger.warn('A ticket could not be marked as read', error)
    }
  })

  const answer = ref('')
  const resendKey = createResendKey(createSupportIdempotencyKey)
  const answering = useStep(
    async run => {
      const body = buildSupportReply({ message: answer.value })
      const key = resendKey.of(canonicalSupportPayload({ ticket_id: ticketId, ...body }))
      const reply = accepted(await apiService.addSupportMessage(ticketId, body, key))
      if (!run.current) return tickets.reload()
      const { ticket, message } = parseSupportMessageAck(reply, ticketId)
      resendKey.forget()
      answer.value = ''
      const isKnown = messages.value.some(({ id }) => id === message.id)
      show(ticket, isKnown ? messages.value : [...messages.value, message])
    },
    { explain },
  )

  const consenting = useStep(
    async run => {
      const consent = buildSupportAiConsent(!hasActiveSupportAiConsent(ticket.value))
      const reply = accepted(await apiService.setSupportAiConsent(ticketId, consent))
      if (run.current) show(parseSupportTicketAck(reply, ticketId))
    },
    { explain },
  )

  const closing = useSteps<'close', SupportTicket>(
    { find: id => (ticket.value?.id === id ? ticket.value : undefined), reload: load },
    {
      close: {
        change: { status: 'closed' },
        isPast: now => !isSupportTicketOpen(now),
        failed: () => t('actionError'),
        done: () => useToast().success(t('thread.closedByYou')),
      },
    },
    (_, change) => show({ ...ticket.value!, ...change }),
  )
  const close = () => closing.send(({ id }) => apiService.closeSupportTicket(id))

  return { ticket, messages, state, errorTitle, load, answer, answering, consenting, closing, close }
}

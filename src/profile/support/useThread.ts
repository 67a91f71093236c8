import { computed, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { fetchIfExists } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { failureText } from '@/shell/errorTexts/failureText'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { useConfirmedActions } from '@/shell/loading/useConfirmedActions'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'
import {
  buildSupportAiConsent,
  buildSupportReply,
  canonicalSupportPayload,
  hasActiveSupportAiConsent,
  isSupportTicketOpen,
  parseSupportMessageAck,
  parseSupportTicketAck,
  parseSupportTicketDetail,
  tryOrUndefined,
  type SupportTicket,
} from './supportTicketContract'
import { answerDraftFor } from './ticketAnswers'
import { useTicketAction } from './useTicketAction'
import { reloadOnSupportUpdate, type TicketsState } from './useTickets'

/** One ticket with all that was written, and what the person can do with it. */
export function useThread(ticketId: string, tickets: TicketsState) {
  const { content, state, errorTitle, load } = useLoad(run =>
    fetchIfExists(async () => parseSupportTicketDetail(await apiService.getSupportTicket(ticketId, run))),
  )
  const ticket = computed(() => content.value?.ticket)
  const messages = computed(() => content.value?.messages ?? [])
  const reload = mergedReload(load)
  reloadOnSupportUpdate(reload)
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
      accepted(await apiService.markSupportTicketRead(ticketId))
      tickets.update(ticketId, entry => Object.assign(entry, { user_unread_count: 0 }))
    } catch (error) {
      logger.warn('A ticket could not be marked as read', error)
    }
  })

  const { text: answer, resendKey } = answerDraftFor(ticketId)
  const answering = useTicketAction(
    async run => {
      const written = answer.value
      const body = buildSupportReply({ message: written })
      const key = resendKey.of(canonicalSupportPayload({ ticket_id: ticketId, ...body }))
      const reply = accepted(await apiService.addSupportMessage(ticketId, body, key))
      resendKey.forget()
      // Whoever has left and come back may be writing the next one.
      if (answer.value === written) answer.value = ''
      if (!run.current) return tickets.reload()
      const told = tryOrUndefined(() => parseSupportMessageAck(reply, ticketId))
      const isNew = told && messages.value.every(({ id }) => id !== told.message.id)
      show(told?.ticket ?? ticket.value!, isNew ? [...messages.value, told.message] : messages.value)
    },
    { explain },
  )

  const consenting = useTicketAction(
    async run => {
      const consent = buildSupportAiConsent(!hasActiveSupportAiConsent(ticket.value))
      const reply = accepted(await apiService.setSupportAiConsent(ticketId, consent))
      if (run.current) show(parseSupportTicketAck(reply, ticketId))
    },
    { explain },
  )

  const closing = useConfirmedActions<'close', SupportTicket>(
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

import { computed, reactive } from 'vue'
import {
  buildSupportReply,
  canonicalSupportPayload,
  parseSupportMessageAck,
} from '@/profile/support/supportTicketContract'
import { getKeptDraft } from '@/profile/support/ticketAnswers'
import { adminProfile } from '../../access/adminSession'
import { adminRequest } from '../../frame/adminRequest'
import { ticketEndpoint } from './useQueue'

/** Tickets with an answer on its way: whoever comes back to one meanwhile doesn't send it again. */
const answered = reactive(new Set<string>())

/** What an operator writes in a ticket. Several may use the same tab in turn. */
export function useAnswer(
  ticketId: string,
  change: (send: () => Promise<void>) => Promise<unknown>,
  show: (stored: ReturnType<typeof parseSupportMessageAck>) => void,
) {
  const place = `adminSupport:${adminProfile.value?.id}:${ticketId}`
  const { text, resendKey } = getKeptDraft(place, 'admin-support-reply')

  async function send() {
    const body = buildSupportReply({ message: text.value })
    const key = resendKey.of(canonicalSupportPayload({ ticket_id: ticketId, ...body }))
    const reply = await adminRequest(`${ticketEndpoint(ticketId)}/messages`, { method: 'POST', body, key })
    const stored = parseSupportMessageAck(reply, ticketId)
    resendKey.forget()
    text.value = ''
    show(stored)
  }
  async function answer() {
    if (!text.value.trim() || answered.has(ticketId)) return
    answered.add(ticketId)
    await change(send)
    answered.delete(ticketId)
  }
  return { text, answer, isAnswering: computed(() => answered.has(ticketId)) }
}

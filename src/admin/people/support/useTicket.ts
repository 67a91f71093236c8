import { computed, reactive, watch, type ComputedRef } from 'vue'
import {
  buildAdminSupportUpdate,
  parseSupportTicketAck,
  parseSupportTicketDetail,
  type SupportMessage,
  type SupportTicket,
} from '@/profile/support/supportTicketContract'
import { fetchIfExists } from '@/server/api/requestErrors'
import { useLoad } from '@/shell/loading/useLoad'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminChanges } from '../../frame/useAdminChanges'
import t from './deskTexts'
import { ownOperatorId } from './ticketNames'
import { useAnswer } from './useAnswer'
import { mergeSupportTicket, ticketEndpoint, type TicketQueueState } from './useQueue'
import { useStatusChoice } from './useStatusChoice'

/** One ticket with all that was written, and what operators do with it. */
export function useTicket(id: string, queue: TicketQueueState) {
  const fetchTicket = async (signal?: AbortSignal) =>
    parseSupportTicketDetail(await adminRequest(ticketEndpoint(id), { signal }))

  const { content, state, errorTitle, load } = useLoad(
    async ({ signal }) => {
      const found = await fetchIfExists(() => fetchTicket(signal))
      if (!found) return null
      const { ticket, messages } = found
      queue.markRead(ticket)
      return { ticket: mergeSupportTicket(ticket, known.value), messages }
    },
    () => t('error.generic'),
    adminFailureText,
  )
  /** The queue has its head before the talk has come. */
  const known: ComputedRef<SupportTicket | undefined> = computed(
    () => content.value?.ticket ?? queue.find(id),
  )
  void load()
  watch(queue.news, ticket => {
    if (ticket?.id !== id) return
    if (content.value) content.value = { ...content.value, ticket: mergeSupportTicket(ticket, known.value) }
    void load()
  })

  const own = ownOperatorId()
  /** The newest message that somebody else has written: one's own may still be on its way. */
  const newsIn = ({ messages }: { messages: readonly SupportMessage[] }) =>
    messages.filter(({ sender_type, sender_admin_id: id }) => sender_type === 'user' || id !== own).at(-1)?.id
  /** A colleague may have answered meanwhile, or the person may have written what nobody would answer or close so. */
  async function isAllRead() {
    const read = content.value
    return !read || newsIn(await fetchTicket()) === newsIn(read)
  }

  const mistakes = reactive({ answer: '', status: '', assignee: '' })
  /** Each change waits for the one before it: a ticket that is closed at once would refuse the answer. */
  let last: Promise<unknown> = Promise.resolve()
  /** One of each kind at a time. Its failure is told at the ticket, or on whatever screen the operator is by then. */
  function useStep(kind: keyof typeof mistakes, unclear: string) {
    const { make, busy } = useAdminChanges({ load: () => [queue.load(), load()] })
    function change(send: () => Promise<unknown>, holds = isAllRead) {
      mistakes[kind] = ''
      const tell = (text: string) => (mistakes[kind] = text)
      const before = last
      return (last = make({
        send,
        holds: () => before.then(holds),
        tell,
        name: known.value?.subject,
        failed: t('error.generic'),
        unclear,
      }))
    }
    return { change, busy }
  }

  const answering = useAnswer(id, useStep('answer', t('unclear.answer')).change, ({ ticket, message }) => {
    const { messages } = content.value ?? {}
    if (messages?.every(({ id }) => id !== message.id))
      content.value = { ...content.value!, messages: [...messages, message] }
    queue.put(ticket)
  })

  async function update(fields: Parameters<typeof buildAdminSupportUpdate>[0]) {
    const reply = await adminRequest(ticketEndpoint(id), {
      method: 'PATCH',
      body: buildAdminSupportUpdate(fields),
    })
    queue.put(parseSupportTicketAck(reply, id))
  }
  const status = useStatusChoice(
    () => known.value?.status,
    status => update({ status }),
    useStep('status', t('unclear.change')).change,
  )

  const isMine = computed(() => own !== null && known.value?.assigned_admin_id === own)
  const assigning = useStep('assignee', t('unclear.change'))
  function assign() {
    const before = known.value?.assigned_admin_id
    return assigning.change(
      () => update({ assigned_admin_id: isMine.value ? null : own }),
      // Two who take it at the same time would both answer.
      async () => (await fetchTicket()).ticket.assigned_admin_id === before,
    )
  }

  return {
    content,
    state,
    errorTitle,
    load,
    known,
    mistakes,
    ...answering,
    status,
    canTake: own !== null,
    isMine,
    assign,
    isAssigning: assigning.busy,
  }
}
export type TicketDesk = ReturnType<typeof useTicket>

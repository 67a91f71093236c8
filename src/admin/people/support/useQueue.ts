import { reactive, ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import * as v from 'valibot'
import {
  buildAdminSupportQuery,
  parseAdminSupportTicketList,
  SUPPORT_CATEGORIES,
  SUPPORT_STATUSES,
  type SupportTicket,
} from '@/profile/support/supportTicketContract'
import { adminFailureText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, useFilters } from '../../frame/useFilters'
import t from './deskTexts'
import { ownOperatorId } from './ticketNames'

const TICKETS = '/support/admin/tickets'
export const ticketEndpoint = (ticketId: string) => `${TICKETS}/${encodeURIComponent(ticketId)}`
const SIZE = 25
export const TICKET_SORTS = [
  'category:asc',
  'last_message_at:desc',
  'created_at:desc',
  'created_at:asc',
] as const

const Filters = v.object({
  status: choiceFilter(['', ...SUPPORT_STATUSES]),
  category: choiceFilter(['', ...SUPPORT_CATEGORIES]),
  author: v.fallback(v.pipe(v.string(), v.check(isIdOrEmpty)), ''),
  assignee: choiceFilter(['', 'mine']),
  sort: choiceFilter(TICKET_SORTS),
  page: pageFilter,
})

/** What people have written to support, as the operators have narrowed it down. */
export function useQueue() {
  const { filters, isNarrowed, reset: showAll } = useFilters(Filters)
  const { page, ...chosen } = toRefs(filters)
  const authorId = useAuthorIdField(chosen.author)

  const list = useAdminList(
    async (page, signal) => {
      const { status, category, assignee, author } = filters
      const [sort, order] = filters.sort.split(':')
      const assigned_admin_id = assignee && ownOperatorId()
      const wanted = { page, limit: SIZE, status, category, user_id: author, assigned_admin_id, sort, order }
      const reply = await adminRequest(`${TICKETS}?${buildAdminSupportQuery(wanted)}`, { signal })
      const { tickets: rows, pagination, ...names } = parseAdminSupportTicketList(reply)
      return { rows, ...names, page: pagination.page, pages: pagination.totalPages, total: pagination.total }
    },
    { chosen: Object.values(chosen), page },
    () => t('error.generic'),
    adminFailureText,
  )

  /** What the service has said last of a ticket. Whoever sent the change may have another one open by now. */
  const news = shallowRef<SupportTicket>()
  function put(ticket: SupportTicket) {
    news.value = ticket
    list.put(ticket.id, mergeSupportTicket(ticket, list.find(ticket.id)))
  }

  /** The newest message seen here of each ticket. A list that was on its way by then still counts it as unread. */
  const seen = reactive(new Map<string, string>())
  const markRead = ({ id, last_message_at }: SupportTicket) => seen.set(id, last_message_at)
  const unread = ({ id, last_message_at, admin_unread_count }: SupportTicket) =>
    (seen.get(id) ?? '') < last_message_at ? admin_unread_count : 0

  function reset() {
    showAll()
    authorId.text.value = ''
  }
  return { ...list, put, news, markRead, unread, filters, isNarrowed, authorId, reset }
}
export type TicketQueueState = ReturnType<typeof useQueue>

/**
 * The field for an author's id. It filters once the id is complete or empty. `check` reports anything else; call it
 * when the typing is done.
 */
export function useAuthorIdField(author: Ref<string>) {
  const text = ref(author.value)
  const mistake = ref('')
  watch(text, () => {
    mistake.value = ''
    if (isIdOrEmpty(text.value)) author.value = text.value.trim()
  })
  const check = () => (mistake.value = isIdOrEmpty(text.value) ? '' : t('error.authorId'))
  return { text, mistake, check }
}

function isIdOrEmpty(text: string): boolean {
  try {
    return Boolean(buildAdminSupportQuery({ user_id: text.trim() }))
  } catch {
    return false
  }
}

/** Not every reply names the people of a ticket once more. */
export function mergeSupportTicket(ticket: SupportTicket, known?: SupportTicket): SupportTicket {
  const hasSameAssignee = known?.assigned_admin_id === ticket.assigned_admin_id
  return {
    ...ticket,
    author: ticket.author ?? known?.author ?? null,
    assignee: ticket.assignee ?? ((hasSameAssignee && known?.assignee) || null),
  }
}

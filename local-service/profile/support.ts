import * as v from 'valibot'
import { rows, rowsUpTo } from '../fields'
import { allow, find, notFound, Refusal } from '../refusal'
import type { Service } from '../service'
import type { User } from '../state'
import {
  Category,
  categoryLabels,
  consent,
  Consent,
  isOver,
  Message,
  messageRecord,
  NewTicket,
  openTicket,
  setStatus,
  Status,
  statusLabels,
  ticketRecord,
  write,
  type Ticket,
} from './ticket'

const pageNumber = v.optional(v.pipe(rows, v.minValue(1)), '1')
const Page = v.object({ limit: v.optional(rowsUpTo(100), '20'), page: pageNumber })
const Queue = v.object({
  limit: v.optional(rowsUpTo(100), '25'),
  page: pageNumber,
  sort: v.optional(v.picklist(['category', 'updated_at', 'created_at', 'last_message_at']), 'category'),
  order: v.optional(v.picklist(['asc', 'desc']), 'asc'),
  status: v.optional(Status),
  category: v.optional(Category),
  user_id: v.optional(v.string()),
  assigned_admin_id: v.optional(rows),
})
const Update = v.object({
  status: v.optional(Status),
  assigned_admin_id: v.optional(v.nullable(v.number())),
})

const isClosed = () => new Refusal(409, 'WRONG_STATE', 'Обращение закрыто')

/** What people write to support, and the operators' side of it. */
export function support({ route, admin, state, notify }: Service) {
  const ticket = (record: Ticket) => ticketRecord(state, record)
  const thread = (record: Ticket) => ({
    data: ticket(record),
    messages: state.ticketMessages
      .filter(({ ticket_id }) => ticket_id === record.id)
      .map(message => messageRecord(state, message)),
  })
  const page = (all: Ticket[], { page, limit }: { page: number; limit: number }) => ({
    data: all.slice((page - 1) * limit, page * limit).map(ticket),
    pagination: {
      page,
      limit,
      total: all.length,
      totalPages: Math.ceil(all.length / limit),
      hasNext: page * limit < all.length,
      hasPrevious: page > 1,
    },
  })
  function answered(record: Ticket, body: string, adminId: number | null) {
    const message = write(state, record, body, adminId)
    return { replayed: false, ticket: ticket(record), data: messageRecord(state, message) }
  }

  /** Nobody learns that somebody else has written. */
  function own(user: User, id: string | undefined) {
    const record = find(state.tickets, id)
    if (record.user_id !== user.id) throw notFound()
    return record
  }

  route('GET', '/support/categories', () => ({ data: { categories: Object.keys(categoryLabels) } }))

  route('GET', '/support/tickets', Page, ({ user, input }) => {
    const mine = [...state.tickets.values()].filter(({ user_id }) => user_id === user.id)
    return page(ordered(mine, 'last_message_at', 'desc'), input)
  })

  route('POST', '/support/tickets', NewTicket, ({ user, input }) => ({
    data: ticket(openTicket(state, user.id, input)),
  }))

  route('GET', '/support/tickets/:id', ({ user, params }) => thread(own(user, params.id)))

  route('POST', '/support/tickets/:id/read', ({ user, params }) => {
    own(user, params.id).user_unread_count = 0
  })

  route('POST', '/support/tickets/:id/messages', Message, ({ user, params, input }) => {
    const record = own(user, params.id)
    if (isOver(record)) throw isClosed()
    return answered(record, input.message, null)
  })

  route('PATCH', '/support/tickets/:id/ai-consent', Consent, ({ user, params, input }) => {
    const record = own(user, params.id)
    if (input.enabled && isOver(record)) throw isClosed()
    consent(record, input)
    return { data: ticket(record) }
  })

  route('POST', '/support/tickets/:id/close', ({ user, params }) => {
    const record = own(user, params.id)
    allow({ who: true, repeated: isOver(record) })
    setStatus(record, 'closed')
    return { data: ticket(record) }
  })

  const operators = admin('user_management')
  const tell = ({ id, user_id }: Ticket, text: string) =>
    notify(user_id, 'support_ticket_update', { text, data: { ticket_id: id } })

  operators('GET', '/support/admin/tickets', Queue, ({ input }) => {
    const { sort, order, status, category, user_id, assigned_admin_id } = input
    const wanted = Object.entries({ status, category, user_id, assigned_admin_id }).filter(
      ([, value]) => value !== undefined,
    )
    const matching = [...state.tickets.values()].filter(record =>
      wanted.every(([field, value]) => record[field as keyof Ticket] === value),
    )
    return { ...page(ordered(matching, sort, order), input), statusLabels, categoryLabels }
  })

  operators('GET', '/support/admin/tickets/:id', ({ params }) => {
    const record = find(state.tickets, params.id)
    record.admin_unread_count = 0
    return thread(record)
  })

  operators('POST', '/support/admin/tickets/:id/messages', Message, ({ admin: operator, params, input }) => {
    const record = find(state.tickets, params.id)
    if (record.status === 'closed') throw isClosed()
    const reply = answered(record, input.message, Number(operator.id))
    tell(record, 'Поддержка ответила на ваше обращение')
    return reply
  })

  operators('PATCH', '/support/admin/tickets/:id', Update, ({ params, input }) => {
    const record = find(state.tickets, params.id)
    const { status, assigned_admin_id } = input
    if (assigned_admin_id) find(state.admins, String(assigned_admin_id))
    if (assigned_admin_id !== undefined) record.assigned_admin_id = assigned_admin_id
    if (status && status !== record.status) {
      setStatus(record, status)
      tell(record, 'Статус обращения изменён')
    }
    return { data: ticket(record) }
  })
}

/** By type, grievances come first, as their names have it. Those that are equal stand with the newest message first. */
function ordered(
  tickets: Ticket[],
  field: 'category' | 'updated_at' | 'created_at' | 'last_message_at',
  order: 'asc' | 'desc',
) {
  // Fast machines take several tickets in the same millisecond.
  return tickets
    .reverse()
    .sort(
      (one, other) =>
        one[field].localeCompare(other[field]) * (order === 'asc' ? 1 : -1) ||
        other.last_message_at.localeCompare(one.last_message_at),
    )
}

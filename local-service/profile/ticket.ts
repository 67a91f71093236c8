import { randomBytes, randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { find } from '../refusal'
import type { State } from '../state'

/** What support is asked about, and where that stands, in the words of the panel. */
export const categoryLabels = {
  general: 'Обращение',
  claim: 'Претензия',
  suggestion: 'Пожелание',
  complaint: 'Жалоба',
}
export const statusLabels = {
  new: 'Новое',
  in_progress: 'В работе',
  waiting_user: 'Ожидает ответа пользователя',
  resolved: 'Решено',
  closed: 'Закрыто',
}
export const Category = v.picklist(Object.keys(categoryLabels) as (keyof typeof categoryLabels)[])
export const Status = v.picklist(Object.keys(statusLabels) as (keyof typeof statusLabels)[])

const text = (least: number, most: number) =>
  v.pipe(v.string(), v.trim(), v.minLength(least), v.maxLength(most))
export const Message = v.object({ message: text(1, 5000) })

/** Whether an artificial intelligence outside may read along, and in which words it was asked. */
export const Consent = v.variant('enabled', [
  v.object({ enabled: v.literal(true), version: v.literal('support-ai-2026-09-19.v1') }),
  v.object({ enabled: v.literal(false), version: v.null() }),
])
export const NewTicket = v.object({
  category: Category,
  subject: text(3, 160),
  message: text(3, 5000),
  ai_consent: v.optional(Consent),
})

export interface Ticket {
  id: string
  public_id: string
  user_id: string
  category: v.InferOutput<typeof Category>
  subject: string
  status: v.InferOutput<typeof Status>
  ai_consent_version: string | null
  ai_consent_at: string | null
  ai_consent_revoked_at: string | null
  /** Administrators have numbers here. */
  assigned_admin_id: number | null
  user_unread_count: number
  admin_unread_count: number
  last_message_at: string
  last_user_message_at: string | null
  last_admin_message_at: string | null
  closed_at: string | null
  retention_until: string | null
  created_at: string
  updated_at: string
}

export interface TicketMessage {
  id: string
  ticket_id: string
  sender_type: 'user' | 'admin'
  sender_user_id: string | null
  sender_admin_id: number | null
  body: string
  created_at: string
}

const now = () => new Date().toISOString()

/** Writes to support, with the first message. */
export function openTicket(
  state: State,
  user_id: string,
  { message, ai_consent, ...about }: v.InferOutput<typeof NewTicket>,
  created_at = now(),
): Ticket {
  const ticket: Ticket = {
    id: randomUUID(),
    public_id: `KV-${randomBytes(10).toString('hex').toUpperCase()}`,
    user_id,
    ...about,
    status: 'new',
    ai_consent_version: null,
    ai_consent_at: null,
    ai_consent_revoked_at: null,
    assigned_admin_id: null,
    user_unread_count: 0,
    admin_unread_count: 0,
    last_message_at: created_at,
    last_user_message_at: null,
    last_admin_message_at: null,
    closed_at: null,
    retention_until: null,
    created_at,
    updated_at: created_at,
  }
  state.tickets.set(ticket.id, ticket)
  if (ai_consent?.enabled) consent(ticket, ai_consent, created_at)
  write(state, ticket, message, null, created_at)
  return ticket
}

/** Adds a message of the person, or of an administrator. The turn is then the other side's, unless all is solved. */
export function write(state: State, ticket: Ticket, body: string, adminId: number | null, at = now()) {
  const isAnswer = adminId !== null
  const message: TicketMessage = {
    id: randomUUID(),
    ticket_id: ticket.id,
    sender_type: isAnswer ? 'admin' : 'user',
    sender_user_id: isAnswer ? null : ticket.user_id,
    sender_admin_id: adminId,
    body,
    created_at: at,
  }
  state.ticketMessages.push(message)
  if (isAnswer) {
    if (!isOver(ticket)) ticket.status = 'waiting_user'
    ticket.user_unread_count++
    ticket.last_admin_message_at = at
  } else {
    if (ticket.status === 'waiting_user') ticket.status = 'in_progress'
    ticket.admin_unread_count++
    ticket.last_user_message_at = at
  }
  ticket.last_message_at = ticket.updated_at = at
  return message
}

export function consent(ticket: Ticket, { enabled, version }: v.InferOutput<typeof Consent>, at = now()) {
  if (enabled) {
    Object.assign(ticket, { ai_consent_version: version, ai_consent_at: at, ai_consent_revoked_at: null })
  } else ticket.ai_consent_revoked_at = at
  ticket.updated_at = at
}

export function setStatus(ticket: Ticket, status: Ticket['status'], at = now()) {
  const closed_at = status === 'closed' ? at : null
  Object.assign(ticket, { status, closed_at, updated_at: at })
}

export const isOver = ({ status }: Ticket) => status === 'resolved' || status === 'closed'

// What is stored, as replies show it.

export const ticketRecord = (state: State, ticket: Ticket) => ({
  ...ticket,
  author: author(state, ticket.user_id),
  assignee: operator(state, ticket.assigned_admin_id),
})

export const messageRecord = (state: State, message: TicketMessage) => ({
  ...message,
  senderUser: author(state, message.sender_user_id),
  senderAdmin: operator(state, message.sender_admin_id),
})

function author(state: State, id: string | null) {
  return id === null ? null : { id, full_name: find(state.users, id).full_name }
}
function operator(state: State, id: number | null) {
  if (id === null) return null
  const { username, full_name } = find(state.admins, String(id))
  return { id, username, full_name }
}

import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object, trimmedText, uuid } from '@/lib/defineContract'
import { randomKey } from '@/lib/randomKey'
import { isRecord } from '@/lib/unknown'
import { personName } from '@/server/person'

/* What people and support write to each other: for people's own screen and for the operators' desk. */

export const SUPPORT_CATEGORIES = ['general', 'claim', 'suggestion', 'complaint'] as const
export type SupportCategory = (typeof SUPPORT_CATEGORIES)[number]
export const SUPPORT_STATUSES = ['new', 'in_progress', 'waiting_user', 'resolved', 'closed'] as const
export type SupportStatus = (typeof SUPPORT_STATUSES)[number]
/** The words in which people are asked about the artificial intelligence. */
export const SUPPORT_AI_CONSENT_VERSION = 'support-ai-2026-09-19.v1'

const CODE = 'SUPPORT_CLIENT_CONTRACT_INVALID'
/** A failure says in a technical line what is wrong. People read the texts of the screen instead. */
const contract = <Input, Output>(schema: v.GenericSchema<Input, Output>) =>
  defineContract(CODE, schema, (_, rule) => rule)

/** What has to be there. Without it `NaN` breaks every rule, as null doesn't. */
const must = <Rule extends v.GenericSchema>(rule: Rule, message: string) =>
  v.optional(v.message(rule, message), NaN as NonNullable<v.InferInput<Rule>>)
const may = <Rule extends v.GenericSchema>(rule: Rule, message: string) =>
  v.nullish(v.message(rule, message), null)

const id = v.pipe(v.string(), v.trim(), uuid, v.regex(/^.{14}[1-5]/))
const integer = (least = 0) => v.pipe(v.unknown(), v.transform(Number), v.safeInteger(), v.minValue(least))
/** What somebody has written. However long or odd it is, it must not hide everybody's tickets. */
const words = v.pipe(
  trimmedText,
  v.transform(written => (written ?? '').replaceAll('\r\n', '\n')),
)
/** What support takes. */
const text = (least: number, most: number) =>
  v.pipe(words, v.minLength(least), v.maxLength(most), v.excludes('\0'))
const time = v.pipe(
  v.union([v.string(), v.date()]),
  v.transform(told => new Date(told)),
  v.date(),
  v.transform(date => date.toISOString()),
)
const timeOrNone = v.union([
  v.pipe(
    v.literal(''),
    v.transform(() => null),
  ),
  time,
])
const oneOf = <const Options extends readonly string[]>(options: Options) =>
  v.pipe(v.string(), v.trim(), v.picklist(options))
/** Whoever has no name is called by what they are. */
const nameOr = (other: string) =>
  v.pipe(
    personName,
    v.transform(name => name ?? other),
  )

const person = (whole: string, itsId: string, itsName: string) =>
  may(object({ id: must(id, itsId), full_name: v.message(nameOr('Пользователь'), itsName) }), whole)
const operator = (whole: string, itsId: string, itsUsername: string, itsName: string) =>
  may(
    object({
      id: must(integer(1), itsId),
      username: v.message(nameOr('admin'), itsUsername),
      full_name: v.message(personName, itsName),
    }),
    whole,
  )

const SupportTicket = v.message(
  object({
    public_id: must(v.pipe(v.string(), v.trim(), v.regex(/^KV-[\dA-F]{20}$/)), 'Invalid support public id'),
    id: must(id, 'Invalid support ticket id'),
    user_id: may(id, 'Invalid support ticket owner'),
    category: must(oneOf(SUPPORT_CATEGORIES), 'Invalid support category'),
    subject: v.message(words, 'Invalid support subject'),
    status: must(oneOf(SUPPORT_STATUSES), 'Invalid support status'),
    ai_consent_version: may(text(1, 32), 'Invalid support AI consent version'),
    ai_consent_at: may(timeOrNone, 'Invalid support AI consent timestamp'),
    ai_consent_revoked_at: may(timeOrNone, 'Invalid support AI revocation timestamp'),
    assigned_admin_id: may(integer(1), 'Invalid support assignee id'),
    user_unread_count: v.message(v.nullish(integer(), 0), 'Invalid user unread count'),
    admin_unread_count: v.message(v.nullish(integer(), 0), 'Invalid admin unread count'),
    last_message_at: must(time, 'Invalid last message timestamp'),
    last_user_message_at: may(timeOrNone, 'Invalid last user message timestamp'),
    last_admin_message_at: may(timeOrNone, 'Invalid last admin message timestamp'),
    closed_at: may(timeOrNone, 'Invalid closed timestamp'),
    retention_until: may(timeOrNone, 'Invalid retention timestamp'),
    created_at: must(time, 'Invalid created timestamp'),
    updated_at: must(time, 'Invalid updated timestamp'),
    author: person('Invalid support author', 'Invalid support author id', 'Invalid support author name'),
    assignee: operator(
      'Invalid support assignee',
      'Invalid support assignee id',
      'Invalid support assignee username',
      'Invalid support assignee name',
    ),
  }),
  'Invalid support ticket',
)
export type SupportTicket = Readonly<v.InferOutput<typeof SupportTicket>>

const SupportMessage = v.pipe(
  v.message(
    object({
      sender_type: must(oneOf(['user', 'admin']), 'Invalid support sender type'),
      sender_user_id: may(id, 'Invalid support sender user'),
      sender_admin_id: may(integer(1), 'Invalid support sender admin'),
      id: must(id, 'Invalid support message id'),
      ticket_id: must(id, 'Invalid support message ticket id'),
      body: v.message(words, 'Invalid support message body'),
      created_at: must(time, 'Invalid support message timestamp'),
      senderUser: person(
        'Invalid support message sender',
        'Invalid support message user',
        'Invalid sender name',
      ),
      senderAdmin: operator(
        'Invalid support message sender',
        'Invalid support message admin',
        'Invalid sender username',
        'Invalid sender name',
      ),
    }),
    'Invalid support message',
  ),
  v.check(
    message => (message.sender_type === 'user' ? message.sender_admin_id : message.sender_user_id) === null,
    'Invalid support sender role',
  ),
)
export type SupportMessage = Readonly<v.InferOutput<typeof SupportMessage>>

const SupportPagination = v.pipe(
  v.message(
    object({
      page: must(integer(1), 'Invalid support page'),
      limit: must(integer(1), 'Invalid support page size'),
      total: must(integer(), 'Invalid support total'),
      totalPages: must(integer(), 'Invalid support total pages'),
      hasNext: must(v.boolean(), 'Invalid support next-page flag'),
      hasPrevious: must(v.boolean(), 'Invalid support previous-page flag'),
    }),
    'Invalid support pagination',
  ),
  v.check(
    ({ total, limit, totalPages }) => totalPages === Math.ceil(total / limit),
    'Invalid support page total',
  ),
)
export const parseSupportPagination = contract(SupportPagination).read

/* ---------- Replies ---------- */

/** What the service has done. Anything else, a refusal too, fails with the name of the reply. */
const reply = <Entries extends v.ObjectEntries>(name: string, entries: Entries) =>
  v.message(object({ success: v.literal(true), ...entries }), `Invalid ${name}`)

const page = (name: string) => ({
  data: must(v.array(SupportTicket), `Invalid ${name}`),
  pagination: must(SupportPagination, 'Invalid support pagination'),
})
const TicketList = contract(reply('support ticket list response', page('support ticket list')))
export function parseSupportTicketList(answer: unknown) {
  const { data: tickets, pagination } = TicketList.read(answer)
  return { tickets, pagination }
}

const labels = <Name extends string>(names: readonly Name[], message: string) => {
  const label = (name: Name) => [name, must(text(1, 80), `${message}: ${name}`)] as const
  return must(
    object(Object.fromEntries(names.map(label)) as Record<Name, ReturnType<typeof label>[1]>),
    message,
  )
}
const AdminTicketList = contract(
  reply('admin support ticket list response', {
    ...page('admin support ticket list'),
    statusLabels: labels(SUPPORT_STATUSES, 'Invalid support status labels'),
    categoryLabels: labels(SUPPORT_CATEGORIES, 'Invalid support category labels'),
  }),
)
export function parseAdminSupportTicketList(answer: unknown) {
  const { data: tickets, pagination, statusLabels, categoryLabels } = AdminTicketList.read(answer)
  return { tickets, pagination, statusLabels, categoryLabels }
}

const TicketDetail = contract(
  v.pipe(
    reply('support ticket detail response', {
      messages: must(v.array(SupportMessage), 'Invalid support message list'),
      data: must(SupportTicket, 'Invalid support ticket'),
    }),
    v.check(
      ({ data, messages }) => messages.every(message => message.ticket_id === data.id),
      'Cross-ticket support message',
    ),
  ),
)
/** A ticket with all that was written. */
export function parseSupportTicketDetail(answer: unknown) {
  const { data: ticket, messages } = TicketDetail.read(answer)
  return { ticket, messages }
}

const ExpectedId = contract(v.message(id, 'Invalid expected support ticket id'))
/** A reply about another ticket would show people what somebody else has written. */
function expectTicket(expectedId: string, ...ids: string[]) {
  const expected = ExpectedId.read(expectedId)
  if (ids.some(id => id !== expected)) throw codedError(CODE, 'Cross-ticket support acknowledgement')
}

const TicketAck = contract(
  reply('support ticket acknowledgement', { data: must(SupportTicket, 'Invalid support ticket') }),
)
/** A ticket as it now stands. */
export function parseSupportTicketAck(answer: unknown, expectedId?: string): SupportTicket {
  const { data: ticket } = TicketAck.read(answer)
  if (expectedId !== undefined) expectTicket(expectedId, ticket.id)
  return ticket
}

const MessageAck = contract(
  reply('support message response', {
    replayed: must(v.boolean(), 'Invalid support replay flag'),
    ticket: must(SupportTicket, 'Invalid support ticket'),
    data: must(SupportMessage, 'Invalid support message'),
  }),
)
/** A message that is now stored; `replayed` when it had been before. */
export function parseSupportMessageAck(answer: unknown, expectedId: string) {
  const { replayed, ticket, data: message } = MessageAck.read(answer)
  expectTicket(expectedId, ticket.id, message.ticket_id)
  return { replayed, ticket, message }
}

/** Undefined when `read` throws: what people wrote has been taken, even if the rest of the reply can't be read. */
export function tryOrUndefined<Told>(read: () => Told): Told | undefined {
  try {
    return read()
  } catch {
    return undefined
  }
}

/* ---------- Requests ---------- */

const Consent = v.message(
  v.pipe(
    object({ enabled: v.boolean() }),
    v.transform(({ enabled }) => ({ enabled, version: enabled ? SUPPORT_AI_CONSENT_VERSION : null })),
  ),
  'Invalid support AI consent',
)
const ConsentChange = contract(Consent)
export const buildSupportAiConsent = (enabled: boolean) => ConsentChange.read({ enabled })

const NewTicket = contract(
  object({
    ai_consent: v.exactOptional(Consent),
    category: must(oneOf(SUPPORT_CATEGORIES), 'Invalid support category'),
    subject: must(text(3, 160), 'Invalid support subject'),
    message: must(text(3, 5000), 'Invalid support message'),
  }),
)
export const buildSupportTicketCreate = NewTicket.read

const Reply = contract(object({ message: must(text(1, 5000), 'Invalid support message') }))
export const buildSupportReply = Reply.read

const AdminUpdate = contract(
  v.pipe(
    object({
      status: v.exactOptional(v.message(oneOf(SUPPORT_STATUSES), 'Invalid support status')),
      /** Nobody's, when it is released. */
      assigned_admin_id: v.exactOptional(
        v.message(
          v.union([
            v.pipe(
              v.nullish(v.literal('')),
              v.transform(() => null),
            ),
            integer(1),
          ]),
          'Invalid support assignee id',
        ),
      ),
    }),
    v.check(update => Object.keys(update).length > 0, 'Empty support update'),
  ),
)
export const buildAdminSupportUpdate = AdminUpdate.read

const SORT_FIELDS = ['category', 'updated_at', 'created_at', 'last_message_at'] as const
/** A filter that is left empty filters nothing. */
const filter = <Rule extends v.GenericSchema>(rule: Rule, message: string) =>
  v.message(
    v.union([
      v.pipe(
        v.nullish(v.literal('')),
        v.transform(() => undefined),
      ),
      rule,
    ]),
    message,
  )
const AdminQuery = contract(
  object({
    page: v.optional(v.message(integer(1), 'Invalid support page'), 1),
    limit: v.optional(v.message(v.pipe(integer(1), v.maxValue(100)), 'Invalid support page size'), 25),
    sort: v.optional(v.message(oneOf(SORT_FIELDS), 'Invalid support sort'), 'category'),
    order: v.optional(
      v.message(v.pipe(v.string(), v.toLowerCase(), oneOf(['asc', 'desc'])), 'Invalid support order'),
      'asc',
    ),
    status: v.optional(filter(oneOf(SUPPORT_STATUSES), 'Invalid support status')),
    category: v.optional(filter(oneOf(SUPPORT_CATEGORIES), 'Invalid support category')),
    user_id: v.optional(filter(id, 'Invalid support author id')),
    assigned_admin_id: v.optional(filter(integer(1), 'Invalid support assignee id')),
  }),
)
/** The page, order and filters of the operators' list, as the text of a query. */
export function buildAdminSupportQuery(wanted: unknown = {}): string {
  const given = Object.entries(AdminQuery.read(wanted)).filter(([, value]) => value !== undefined)
  return new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString()
}

/* ---------- Once, however often it is sent ---------- */

const Scope = contract(
  v.message(v.pipe(v.string(), v.trim(), v.regex(/^[\w.:-]{1,48}$/)), 'Support idempotency unavailable'),
)
export const createSupportIdempotencyKey = (scope = 'support'): string => randomKey(`${Scope.read(scope)}.`)

const Payload = contract(v.message(v.custom<Record<string, unknown>>(isRecord), 'Invalid support payload'))
/** The same text for the same content, in whatever order its fields stand. */
export const canonicalSupportPayload = (payload: object): string =>
  JSON.stringify(Object.fromEntries(Object.entries(Payload.read(payload)).sort(byName)))
const byName = ([one]: [string, unknown], [other]: [string, unknown]) => (one < other ? -1 : 1)

/* ---------- How a ticket stands ---------- */

/** A consent to other words than today's is none. */
export const hasActiveSupportAiConsent = (ticket: SupportTicket | null | undefined): boolean =>
  ticket?.ai_consent_version === SUPPORT_AI_CONSENT_VERSION &&
  ticket.ai_consent_at !== null &&
  ticket.ai_consent_revoked_at === null

export const isSupportTicketOpen = (ticket: SupportTicket | null | undefined): boolean =>
  Boolean(ticket) && ticket!.status !== 'resolved' && ticket!.status !== 'closed'

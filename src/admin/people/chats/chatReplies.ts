import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { anyId, defineContract, numeric, object, trimmedText } from '@/lib/defineContract'
import { parseLatLon } from '@/lib/parseLatLon'
import { withoutBidiControls } from '@/lib/withoutBidiControls'
import { name, rowsWithUniqueIds } from '../../frame/listReplies'

/* Only ids and paging are strict: however odd the rest of a chat is, operators have to read and clean it. */

const figure = v.pipe(numeric, v.safeInteger(), v.minValue(0))
const text = v.fallback(trimmedText, null)
/** What stands in a line with words of ours. */
const title = v.pipe(
  text,
  v.transform(text => withoutBidiControls(text ?? '').trim() || null),
)
const anything = v.optional(v.unknown())

const AdminChat = object({
  id: anyId,
  /** None when the request has been deleted. */
  request_description: title,
  messages_count: v.fallback(figure, 0),
  has_reports: v.pipe(v.optional(v.unknown(), false), v.transform(Boolean)),
})
export type AdminChat = v.InferOutput<typeof AdminChat>

const AdminChatMessage = v.pipe(
  object({
    id: anyId,
    /** Without it nobody can be blocked. */
    sender_id: v.fallback(v.nullish(anyId, null), null),
    sender_name: v.fallback(name, null),
    content: v.fallback(v.nullish(v.string(), ''), ''),
    image_url: text,
    video_url: text,
    voice_url: text,
    document_url: text,
    document_name: title,
    latitude: anything,
    longitude: anything,
    created_at: text,
  }),
  v.transform(({ latitude, longitude, ...message }) => ({
    ...message,
    place: parseLatLon(latitude, longitude),
  })),
)
export type AdminChatMessage = v.InferOutput<typeof AdminChatMessage>

const INVALID = 'ADMIN_CHATS_INVALID'
const pagination = object({ total: figure, page: figure, pages: figure })
const Chats = defineContract(INVALID, object({ chats: rowsWithUniqueIds(AdminChat), pagination }))
const Messages = defineContract(
  INVALID,
  object({ messages: rowsWithUniqueIds(AdminChatMessage), pagination }),
)

/** A page of the size that was asked for has all its rows; one that has gone meanwhile has none. */
function wholePage<Row>(
  rows: Row[],
  told: v.InferOutput<typeof pagination>,
  [page, size]: [page: number, size: number],
) {
  const { total, pages } = told
  const due = Math.min(Math.max(total - (page - 1) * size, 0), size)
  if (told.page !== page || pages !== Math.ceil(total / size) || rows.length !== due)
    throw codedError(INVALID)
  return { rows, page, pages, total, size }
}

export function parseAdminChatPage(reply: unknown, page: number, size: number) {
  const { chats, pagination } = Chats.read(reply)
  return wholePage(chats, pagination, [page, size])
}

export function parseAdminMessagePage(reply: unknown, page: number, size: number) {
  const { messages, pagination } = Messages.read(reply)
  return wholePage(messages, pagination, [page, size])
}

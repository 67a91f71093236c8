/*
 * Reads chats back: pages of history, search, and the messages around a given one. Each route
 * first enters the chat as the user, then takes the sorted, undeleted messages from historyOf and
 * cuts its part out of them. Pages are cut by pageOf, whose cursor is the place of the oldest
 * message shown and comes back as the next "before".
 */
import * as v from 'valibot'
import { rows, rowsUpTo } from '../../fields'
import type { Service } from '../../service'
import { chatKinds, enterChat, groupKinds, kinds } from '../chat'
import { directChat, groupRoom } from '../records'
import { findMessage, historyOf, messageRecords, placeInTime, type Message } from './message'

/** Where a page ends: the place of a message, or a time. */
const place = v.pipe(
  v.string(),
  v.check(text => !Number.isNaN(Date.parse(text.split('_')[0]!))),
  v.transform(text => {
    // Places are compared as strings, so the time must have the exact form of created_at:
    // '2024-05-01T10:00:00Z_x' becomes '2024-05-01T10:00:00.000Z_x'.
    const [time = '', id] = text.split('_')
    return new Date(time).toISOString() + (id ? `_${id}` : '')
  }),
)

/**
 * The default limit is a string because valibot passes defaults through the wrapped schema, just
 * like a value from the query.
 */
const Page = v.object({
  limit: v.optional(rowsUpTo(100), '100'),
  before: v.optional(place),
})
/** Rooms of many can also count what has been loaded. */
const GroupPage = v.object({ ...Page.entries, offset: v.optional(rows, '0') })
/**
 * Trimming comes before the length check, so one letter padded with spaces is still refused.
 */
const Search = v.object({
  q: v.pipe(v.string(), v.trim(), v.minLength(2, 'Введите не меньше 2 символов')),
  limit: v.optional(rowsUpTo(100), '50'),
})
const Context = v.object({ limit: v.optional(rowsUpTo(100), '20') })

/** What has been written in a chat. */
export function histories({ route, state }: Service) {
  route('GET', '/chats/:id/messages', Page, ({ user, params, input }) => {
    const chat = enterChat(state, 'direct', params.id, user)
    const { messages, ...rest } = pageOf(historyOf(state, chat), input)
    return { data: messageRecords(state, messages), ...rest, chat: directChat(state, chat, user) }
  })

  for (const kind of groupKinds) {
    route('GET', `/${kinds[kind].path}/:id/messages`, GroupPage, ({ user, params, input }) => {
      const chat = enterChat(state, kind, params.id, user)
      const history = historyOf(state, chat)
      const { messages, ...rest } = pageOf(history, input)
      const data = {
        chat: groupRoom(state, chat, user),
        messages: messageRecords(state, messages),
        totalMessages: history.length,
        ...(state.config.cursorPaging && { ...rest, limit: input.limit }),
      }
      return { data }
    })
  }

  for (const kind of chatKinds) {
    const { path } = kinds[kind]

    route('GET', `/${path}/:id/search`, Search, ({ user, params, input }) => {
      const wanted = input.q.toLowerCase()
      const matches = ({ content, document_name }: Message) =>
        [content, document_name].some(text => text?.toLowerCase().includes(wanted))
      // The filter returns a new array, so reversing it in place below disturbs nothing. Reversing
      // before the cut keeps the newest matches when there are more than the limit.
      const found = historyOf(state, enterChat(state, kind, params.id, user)).filter(matches)
      return { data: messageRecords(state, found.reverse().slice(0, input.limit)) }
    })

    route('GET', `/${path}/:id/messages/:messageId/context`, Context, ({ user, params, input }) => {
      const chat = enterChat(state, kind, params.id, user)
      // Refuses deleted messages and those of other chats, the same ones historyOf leaves out, so
      // indexOf below can't return -1.
      const message = findMessage(state, chat, params.messageId)
      const history = historyOf(state, chat)
      const at = history.indexOf(message)
      // A limit of 20 gives 10 on either side, 21 messages with the one asked for. Near the start
      // the lower bound is held at 0, as a negative one would make slice count from the end.
      const around = Math.floor(input.limit / 2)
      const messages = history.slice(Math.max(at - around, 0), at + around + 1)
      return { data: { messages: messageRecords(state, messages) } }
    })
  }
}

/** The newest messages before a place, or after so many newer ones. */
function pageOf(
  history: Message[],
  { limit, before, offset = 0 }: v.InferOutput<typeof Page> & { offset?: number },
) {
  // A cursor takes precedence over an offset. An offset beyond the length gives an empty page;
  // without the bound, a negative end would make slice count from the back.
  const older = before
    ? history.filter(message => placeInTime(message) < before)
    : history.slice(0, Math.max(history.length - offset, 0))
  const messages = older.slice(-limit)
  // With five older messages and a limit of 2, the page holds the 4th and 5th, and the cursor is
  // the place of the 4th.
  const hasMore = older.length > messages.length
  return { messages, hasMore, nextCursor: hasMore ? placeInTime(messages[0]!) : null }
}

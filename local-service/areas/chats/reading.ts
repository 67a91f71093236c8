import * as v from 'valibot'
import { enterChat, groupKinds, kinds } from '../../chats/chat'
import { findMessage, unreadBy } from '../../chats/message'
import { readGroup, readMessages } from '../../chats/reading'
import type { Service } from '../../service'

/** Messages that somebody has seen. */
export const Seen = v.object({
  messageIds: v.pipe(v.array(v.string()), v.minLength(1), v.maxLength(100)),
})
/** The newest message of a group that somebody has seen. */
export const Mark = v.object({ messageId: v.string() })

export function reading(service: Service) {
  const { route, state } = service

  route('POST', '/chats/:id/read', Seen, ({ user, params, input }) =>
    readMessages(service, enterChat(state, 'direct', params.id, user), user, input.messageIds),
  )

  for (const kind of groupKinds) {
    route('POST', `/${kinds[kind].path}/:id/read`, Mark, ({ user, params, input }) => {
      const chat = enterChat(state, kind, params.id, user)
      readGroup(service, chat, user, findMessage(state, chat, input.messageId))
      return { notification: { chat_id: chat.id, unread_count: unreadBy(state, chat, user.id) } }
    })
  }
}

import * as v from 'valibot'
import { chatKinds, enterChat, kinds, newsOf, type Chat } from '../../chats/chat'
import { findMessage, locateMessage, messageRecord, type Message } from '../../chats/message'
import { tellLists } from '../../chats/post'
import { pinOf } from '../../chats/records'
import { allow } from '../../refusal'
import type { Service } from '../../service'
import type { User } from '../../state'

const Edit = v.object({
  content: v.pipe(v.string(), v.trim(), v.nonEmpty('Сообщение пустое')),
})
const reactions = ['👍', '❤️', '😂', '😮', '😢', '🔥', '🎉', '👎', '😍', '🤔', '💯', '🚗']
const Reaction = v.object({ emoji: v.picklist(reactions) })
const Pin = v.object({ messageId: v.nullable(v.string()) })

const day = 24 * 60 * 60 * 1000

/** What happens to messages after they were sent. */
export function changes(service: Service) {
  const { route, state, live } = service

  for (const kind of chatKinds) {
    const { path, prefix } = kinds[kind]

    const locate = (user: User, id: string | undefined) => locateMessage(state, kind, id, user)

    function pin(chat: Chat, messageId: string | null) {
      if (chat.pinned_message_id === messageId) return
      chat.pinned_message_id = messageId
      live.toRoom(chat.id, `${prefix}:pinnedMessage`, newsOf(chat, pinOf(state, chat)))
    }

    route('PUT', `/${path}/messages/:id`, Edit, ({ user, params, input }) => {
      const { chat, message } = locate(user, params.id)
      const isYoung = Date.now() - Date.parse(message.created_at) <= day
      allow({
        who: message.sender_id === user.id,
        when: isYoung && message.content !== '' && message.message_type !== 'system',
      })

      const now = new Date().toISOString()
      Object.assign(message, { content: input.content, edited_at: now, updated_at: now })

      const record = messageRecord(state, message)
      live.toRoom(
        chat.id,
        `${prefix}:messageEdited`,
        newsOf(chat, { messageId: message.id, message: record }),
      )
      return { data: record }
    })

    route('DELETE', `/${path}/messages/:id`, ({ user, params }) => {
      const { chat, message } = locate(user, params.id)
      allow({ who: message.sender_id === user.id })

      message.is_deleted = true
      if (chat.pinned_message_id === message.id) pin(chat, null)

      live.toRoom(chat.id, `${prefix}:messageDeleted`, newsOf(chat, { messageId: message.id }))
      tellLists(service, chat, 'message_deleted', null)
    })

    route('POST', `/${path}/messages/:id/reaction`, Reaction, ({ user, params, input }) => {
      const { chat, message } = locate(user, params.id)

      toggleReaction(message, input.emoji, user.id)

      const { id: messageId, reactions } = message
      live.toRoom(chat.id, `${prefix}:reaction`, newsOf(chat, { messageId, reactions }))
      return { reactions }
    })

    route('PUT', `/${path}/:id/pinned-message`, Pin, ({ user, params, input: { messageId } }) => {
      const chat = enterChat(state, kind, params.id, user)
      pin(chat, messageId && findMessage(state, chat, messageId).id)
      return { chat: { id: chat.id, ...pinOf(state, chat) } }
    })
  }
}

/** The same reaction of the same person once more takes it back. */
function toggleReaction(message: Message, emoji: string, userId: string) {
  const before = message.reactions.find(reaction => reaction.emoji === emoji)?.users ?? []
  const users = before.includes(userId) ? before.filter(id => id !== userId) : [...before, userId]
  const changed = { emoji, count: users.length, users }
  message.reactions = before.length
    ? message.reactions.map(reaction => (reaction.emoji === emoji ? changed : reaction))
    : [...message.reactions, changed]
  message.reactions = message.reactions.filter(({ count }) => count > 0)
}

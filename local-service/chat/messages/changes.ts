import * as v from 'valibot'
import { allow } from '../../refusal'
import type { Service } from '../../service'
import type { User } from '../../state'
import { chatKinds, enterChat, kinds, newsOf } from '../chat'
import { pinOf } from '../records'
import { deleteMessage, pinMessage } from './deleting'
import { findMessage, locateMessage, messageRecord, type Reaction } from './message'

const Edit = v.object({
  content: v.pipe(v.string(), v.trim(), v.nonEmpty('Сообщение пустое')),
})
const known = ['👍', '❤️', '😂', '😮', '😢', '🔥', '🎉', '👎', '😍', '🤔', '💯', '🚗']
const Choice = v.object({ emoji: v.picklist(known) })
const Pin = v.object({ messageId: v.nullable(v.string()) })

const day = 24 * 60 * 60 * 1000

/** What happens to messages after they were sent. */
export function changes(service: Service) {
  const { route, state, live } = service

  for (const kind of chatKinds) {
    const { path, prefix } = kinds[kind]

    const locate = (user: User, id: string | undefined) => locateMessage(state, kind, id, user)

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
      const news = newsOf(chat, { messageId: message.id, message: record })
      live.toRoom(chat.id, `${prefix}:messageEdited`, news)
      return { data: record }
    })

    route('DELETE', `/${path}/messages/:id`, ({ user, params }) => {
      const { chat, message } = locate(user, params.id)
      allow({ who: message.sender_id === user.id })

      deleteMessage(service, chat, message)
    })

    route('POST', `/${path}/messages/:id/reaction`, Choice, ({ user, params, input }) => {
      const { chat, message } = locate(user, params.id)

      const reactions = toggleReaction(message.reactions, input.emoji, user.id)
      message.reactions = reactions

      const { id: messageId } = message
      live.toRoom(chat.id, `${prefix}:reaction`, newsOf(chat, { messageId, reactions }))
      return { reactions }
    })

    route('PUT', `/${path}/:id/pinned-message`, Pin, ({ user, params, input: { messageId } }) => {
      const chat = enterChat(state, kind, params.id, user)
      pinMessage(service, chat, messageId && findMessage(state, chat, messageId).id)
      return { chat: { id: chat.id, ...pinOf(state, chat) } }
    })
  }
}

/** The same reaction of the same person once more takes it back. */
function toggleReaction(reactions: Reaction[], emoji: string, userId: string): Reaction[] {
  const isKnown = reactions.some(reaction => reaction.emoji === emoji)
  const all = isKnown ? reactions : [...reactions, { emoji, count: 0, users: [] }]
  const toggled = all.map(reaction => {
    if (reaction.emoji !== emoji) return reaction
    const others = reaction.users.filter(id => id !== userId)
    const users = others.length < reaction.users.length ? others : [...others, userId]
    return { emoji, count: users.length, users }
  })
  return toggled.filter(({ count }) => count > 0)
}

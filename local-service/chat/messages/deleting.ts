import type { Service } from '../../service'
import { kinds, newsOf, type Chat, type DirectChat } from '../chat'
import { pinOf } from '../records'
import { dropMessages, historyOf, type Message } from './message'
import { tellLists } from './post'

/** Keeps a message above the chat, or none. */
export function pinMessage({ state, live }: Service, chat: Chat, messageId: string | null) {
  if (chat.pinned_message_id === messageId) return
  chat.pinned_message_id = messageId
  live.toRoom(chat.id, `${kinds[chat.kind].prefix}:pinnedMessage`, newsOf(chat, pinOf(state, chat)))
}

/** Takes a message away for everybody. Two people hear of it wherever they are: their lists show the last one. */
export function deleteMessage(service: Service, chat: Chat, message: Message) {
  const { state, live } = service
  dropMessages(state, [message])
  if (chat.pinned_message_id === message.id) pinMessage(service, chat, null)

  const news = newsOf(chat, { messageId: message.id })
  if (chat.kind === 'direct') return live.toMany(chat.members, 'chat:messageDeleted', news)
  live.toRoom(chat.id, `${kinds[chat.kind].prefix}:messageDeleted`, news)
  tellLists(service, chat, 'message_deleted', null)
}

/** The chat of two people stays, without all that they have written. */
export function clearChat({ state, live }: Service, chat: DirectChat) {
  dropMessages(state, historyOf(state, chat))
  chat.pinned_message_id = null
  live.toMany(chat.members, 'chat:cleared', newsOf(chat, {}))
}

/** Nothing is left of it for either of them. */
export function deleteChat({ state, live }: Service, chat: DirectChat) {
  dropMessages(state, historyOf(state, chat))
  state.chats.delete(chat.id)
  live.toMany(chat.members, 'chat:removed', newsOf(chat, {}))
}

import type { Service } from '../../service'
import type { User } from '../../state'
import { kinds, newsOf, partnerIn, type Chat, type DirectChat } from '../chat'
import { messageRecord, newMessage, type Draft, type Message } from './message'

/** Puts a message into a chat and tells everybody whom it concerns. */
export function post(service: Service, chat: Chat, sender: User, draft: Draft): Message {
  const { state, live } = service
  const message = newMessage(chat, sender.id, { ...draft, created_at: nextMoment() })
  state.messages.set(message.id, message)

  const record = messageRecord(state, message)
  if (chat.kind !== 'direct') {
    live.toRoom(chat.id, `${kinds[chat.kind].prefix}:newMessage`, newsOf(chat, { message: record }))
    tellLists(service, chat, 'message_created', message)
    return message
  }

  for (const side of Object.values(chat.sides)) side.deleted = false
  const { help_request_id } = chat
  const about = help_request_id && { help_request_id }
  live.toMany(chat.members, 'chat:newMessage', newsOf(chat, { message: record, ...about }))
  if (message.message_type !== 'system') notifyPartner(service, chat, sender, message)
  return message
}

let latest = 0

/** Two messages never share a moment: their order would be left to chance. */
function nextMoment() {
  latest = Math.max(Date.now(), latest + 1)
  return new Date(latest).toISOString()
}

/** The lists of all members follow a group's messages, wherever these people are. */
export function tellLists(
  { state, live }: Service,
  chat: Chat,
  change: 'message_created' | 'message_deleted',
  message: Message | null,
) {
  if (chat.kind === 'direct') return
  const news = newsOf(chat, { change, message: message && messageRecord(state, message) })
  live.toMany(chat.members, `${kinds[chat.kind].prefix}:listChanged`, news)
}

/** Whoever has the chat open sees the message itself. */
function notifyPartner({ live, notify }: Service, chat: DirectChat, sender: User, { content }: Message) {
  const partnerId = partnerIn(chat, sender.id)
  if (chat.sides[partnerId]!.muted || live.isInRoom(partnerId, chat.id)) return
  const beginning = [...content].slice(0, 100).join('')
  notify(partnerId, 'new_message', {
    sender,
    text: beginning ? `${sender.full_name}: ${beginning}` : `${sender.full_name} пишет вам`,
    data: chat.help_request_id
      ? { help_request_id: chat.help_request_id }
      : { chat_id: chat.id, chat_type: 'direct' },
  })
}

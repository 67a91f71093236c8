import * as v from 'valibot'
import type { ServiceEventName } from '../../src/server/live/events'
import { roomOf, type Caller, type LiveSocket } from '../live'
import { find, refused } from '../refusal'
import { check } from '../routes'
import type { Service } from '../service'
import { enterChat, kinds, newsOf, partnerIn, type ChatKind, type GroupKind } from './chat'
import { onlineCount } from './groups'
import { findMessage, historyOf, messageRecords, placeInTime } from './messages/message'
import { deliverMessages, Mark, readGroup, readMessages, Seen } from './messages/reading'
import { partnerStatus } from './records'

const Last = v.object({ lastMessageId: v.string() })

/** What people do in an open chat, over the socket. */
export function chatEffects(service: Service, socket: LiveSocket, { user }: Caller) {
  const { state, live } = service

  const idIn = (kind: ChatKind, sent: unknown) => {
    const field = kinds[kind].idOfEvent
    return check(v.object({ [field]: v.string() }), sent)[field]!
  }
  const chatIn = <Kind extends ChatKind>(kind: Kind, sent: unknown) =>
    enterChat(state, kind, idIn(kind, sent), user)

  /** Only members may come in. The client checks that the answer names the chat it meant. */
  const join = (kind: ChatKind) => (sent: unknown) => {
    const id = idIn(kind, sent)
    try {
      enterChat(state, kind, id, user)
    } catch {
      throw refused('CHAT_ACCESS_DENIED')
    }
    void socket.join(roomOf(id))
    return { [kinds[kind].idOfEvent]: id }
  }
  const leave = (kind: ChatKind) => (sent: unknown) => void socket.leave(roomOf(idIn(kind, sent)))

  const typeToPartner = (event: ServiceEventName) => (sent: unknown) => {
    const chat = chatIn('direct', sent)
    live.to(partnerIn(chat, user.id), event, newsOf(chat, { userId: user.id }))
  }
  const typeInGroup = (kind: GroupKind, event: ServiceEventName) => (sent: unknown) => {
    const chat = chatIn(kind, sent)
    if (!socket.rooms.has(roomOf(chat.id))) return
    socket.to(roomOf(chat.id)).emit(event, newsOf(chat, { userId: user.id }))
  }
  const readInGroup = (kind: GroupKind) => (sent: unknown) => {
    const chat = chatIn(kind, sent)
    if (!socket.rooms.has(roomOf(chat.id))) throw refused('GROUP_CHAT_READ_DENIED')
    readGroup(service, chat, user, findMessage(state, chat, check(Mark, sent).messageId))
  }

  return {
    'chat:join'(sent: unknown) {
      const answer = join('direct')(sent)
      const partner = find(state.users, partnerIn(chatIn('direct', sent), user.id))
      // The answer goes first.
      queueMicrotask(() => socket.emit('chat:partnerStatus', partnerStatus(state, partner, user.id)))
      return answer
    },
    'chat:leave': leave('direct'),
    'chat:sendMessage'() {},
    'chat:typing': typeToPartner('chat:typing'),
    'chat:stopTyping': typeToPartner('chat:stopTyping'),
    'chat:markRead': (sent: unknown) =>
      readMessages(service, chatIn('direct', sent), user, check(Seen, sent).messageIds),
    'chat:markDelivered': (sent: unknown) =>
      deliverMessages(service, chatIn('direct', sent), user, check(Seen, sent).messageIds),
    'chat:getMissedMessages'(sent: unknown) {
      const chat = chatIn('direct', sent)
      const last = state.messages.get(check(Last, sent).lastMessageId)
      const missed = historyOf(state, chat).filter(
        message => last?.chat_id === chat.id && placeInTime(message) > placeInTime(last),
      )
      const messages = messageRecords(state, missed.slice(0, 100))
      socket.emit('chat:missedMessages', newsOf(chat, { messages }))
    },

    'city_chat:join': join('city'),
    'city_chat:leave': leave('city'),
    'city_chat:markRead': readInGroup('city'),
    'city_chat:typing': typeInGroup('city', 'city_chat:userTyping'),
    'city_chat:stopTyping': typeInGroup('city', 'city_chat:userStoppedTyping'),

    'global_chat:join'(sent: unknown) {
      const answer = join('global')(sent)
      queueMicrotask(() => socket.emit('global_chat:onlineCount', onlineCount(state)))
      return answer
    },
    'global_chat:leave': leave('global'),
    'global_chat:markRead': readInGroup('global'),
    'global_chat:typing': typeInGroup('global', 'global_chat:typing'),
    'global_chat:stopTyping': typeInGroup('global', 'global_chat:stopTyping'),
  }
}

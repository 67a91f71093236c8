import * as v from 'valibot'
import { openChat } from '../chats'
import { person } from '../people'
import { requestRecord, takesPart } from '../records'
import { allow, find, invalid } from '../refusal'
import type { Service } from '../service'
import type { Chat, User } from '../state'

const Partner = v.object({ participantId: v.string() })

/** The chats of two people. They hold no messages yet. */
export function chats({ route, state }: Service) {
  const participants = (chat: Chat) => chat.participants.map(id => person(find(state.users, id)))
  const mine = (user: User) => [...state.chats.values()].filter(chat => chat.participants.includes(user.id))
  const direct = (user: User) => mine(user).filter(chat => chat.help_request_id === null)

  const row = (chat: Chat) => ({
    id: chat.id,
    help_request_id: chat.help_request_id,
    participants: participants(chat),
    unread_count: 0,
  })

  route('POST', '/chats', Partner, ({ user, input }) => {
    const partner = find(state.users, input.participantId)
    const { id } = openChat(state, [user.id, partner.id])
    return { chatId: id, data: { id } }
  })

  route('GET', '/chats/help-request/:id', ({ user, params }) => {
    const request = find(state.requests, params.id)
    const { user_id, helper_id } = request
    // The client knows this refusal by its words.
    if (!helper_id) throw invalid('Private chat requires an accepted helper')
    allow({ who: takesPart(user, request) })
    const chat = openChat(state, [user_id, helper_id], request.id)
    return {
      data: {
        id: chat.id,
        messages: [],
        helpRequest: requestRecord(state, request, user.id),
        participants: participants(chat),
      },
    }
  })

  route('GET', '/chats/my', ({ user }) => ({
    data: mine(user)
      .filter(chat => chat.help_request_id !== null)
      .map(row),
  }))
  route('GET', '/chats/direct', ({ user }) => ({ data: direct(user).map(row) }))
  route('GET', '/chats/unread-count', () => ({ data: { unread_count: 0 } }))

  route('GET', '/chats/forward-targets', ({ user }) => {
    const targets = direct(user).map(chat => {
      const partner = participants(chat).find(({ id }) => id !== user.id)!
      return {
        kind: 'direct',
        chatId: chat.id,
        participantId: partner.id,
        title: partner.full_name,
        subtitle: 'Личный чат',
        avatarUrl: partner.avatar_url,
      }
    })
    return { data: { targets } }
  })
}

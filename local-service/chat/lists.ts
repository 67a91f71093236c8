import type { Service } from '../service'
import type { User } from '../state'
import { partnerIn } from './chat'
import { groupsOf } from './groups'
import { unreadBy } from './messages/message'
import { chatRow, partner } from './records'

/** The lists of somebody's chats, and what they have yet to read. */
export function lists({ route, state }: Service) {
  const chatsOf = (user: User) =>
    [...state.chats.values()].filter(
      ({ members, sides }) => members.includes(user.id) && !sides[user.id]!.deleted,
    )

  route('GET', '/chats/my', ({ user }) => {
    const ofRequests = chatsOf(user).filter(chat => chat.help_request_id !== null)
    return { data: ofRequests.map(chat => chatRow(state, chat, user)) }
  })

  route('GET', '/chats/direct', ({ user }) => {
    const others = chatsOf(user).filter(chat => chat.help_request_id === null)
    return { data: others.map(chat => chatRow(state, chat, user)) }
  })

  route('GET', '/chats/unread-count', ({ user }) => {
    const counts = [...chatsOf(user), ...groupsOf(state, user)].map(chat => unreadBy(state, chat, user.id))
    return { data: { unread_count: counts.reduce((sum, count) => sum + count, 0) } }
  })

  route('GET', '/chats/forward-targets', ({ user }) => {
    const direct = chatsOf(user)
      .filter(chat => chat.help_request_id === null)
      .map(chat => {
        const { id, full_name, avatar_url } = partner(state, partnerIn(chat, user.id), user)
        return {
          kind: 'direct',
          chatId: chat.id,
          participantId: id,
          title: full_name,
          subtitle: 'Личный чат',
          avatarUrl: avatar_url,
        }
      })
    const groups = groupsOf(state, user).map(({ id, kind, city_name }) => ({
      kind,
      chatId: id,
      participantId: null,
      title: kind === 'city' ? city_name : 'Общий чат',
      subtitle: kind === 'city' ? 'Городской чат' : 'Все водители',
      avatarUrl: null,
    }))
    return { data: { targets: [...direct, ...groups] } }
  })
}

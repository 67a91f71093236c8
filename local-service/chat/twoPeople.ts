import * as v from 'valibot'
import { rowsUpTo } from '../fields'
import { allow, find, invalid, notFound } from '../refusal'
import { takesPart } from '../requests/records'
import type { Service } from '../service'
import type { User } from '../state'
import { enterChat, openChat, openDirectChat, partnerIn, type DirectChat } from './chat'
import { historyOf } from './messages/message'
import { markRead } from './messages/reading'
import { directChat, newestMessages, partner } from './records'

const Partner = v.object({ participantId: v.string() })
const Gallery = v.object({
  type: v.optional(v.picklist(['images', 'all']), 'all'),
  limit: v.optional(rowsUpTo(100), '50'),
})

/** What only the chats of two people have. */
export function twoPeople({ route, state, live }: Service) {
  const enter = (user: User, id: string | undefined) => enterChat(state, 'direct', id, user)

  /** Their own marks of a chat. Blocking leaves them: a chat that is shut can still be put away. */
  function sideOf(user: User, id: string | undefined) {
    const chat = find(state.chats, id)
    allow({ who: chat.members.includes(user.id) })
    return { chat, side: chat.sides[user.id]! }
  }

  route('POST', '/chats', Partner, ({ user, input }) => {
    const { id } = openDirectChat(state, user, find(state.users, input.participantId))
    return { chatId: id, data: { id } }
  })

  /** The chat of a request; it stays when that is deleted. */
  function chatAbout(requestId: string, user: User) {
    const request = state.requests.get(requestId)
    if (!request) {
      const isKept = ({ help_request_id, members }: DirectChat) =>
        help_request_id === requestId && members.includes(user.id)
      const kept = [...state.chats.values()].find(isKept)
      if (!kept) throw notFound()
      return kept
    }
    const { user_id, helper_id } = request
    // The client knows this refusal by its words.
    if (!helper_id) throw invalid('Private chat requires an accepted helper')
    allow({ who: takesPart(user, request) })
    return openChat(state, [user_id, helper_id], request.id)
  }
  route('GET', '/chats/help-request/:id', ({ user, params }) => {
    const chat = chatAbout(params.id!, user)
    return { data: { ...directChat(state, chat, user), messages: newestMessages(state, chat) } }
  })

  route('GET', '/chats/:id/direct', ({ user, params }) => {
    const chat = enter(user, params.id)
    return {
      otherUser: partner(state, partnerIn(chat, user.id), user),
      chat: directChat(state, chat, user),
      messages: newestMessages(state, chat),
    }
  })

  function partnerVisit(chat: DirectChat, user: User) {
    const partnerId = partnerIn(chat, user.id)
    const lastVisitedAt = chat.sides[partnerId]!.visited_at
    return { partnerVisit: lastVisitedAt && { chatId: chat.id, partnerId, lastVisitedAt } }
  }
  route('GET', '/chats/:id/visit', ({ user, params }) => partnerVisit(enter(user, params.id), user))
  route('POST', '/chats/:id/visit', ({ user, params }) => {
    const chat = enter(user, params.id)
    const lastVisitedAt = new Date().toISOString()
    chat.sides[user.id]!.visited_at = lastVisitedAt
    const news = { chatId: chat.id, partnerId: user.id, lastVisitedAt }
    live.toRoom(chat.id, 'chat:partnerVisit', news, user.id)
    return partnerVisit(chat, user)
  })

  route('POST', '/chats/:id/pin', ({ user, params }) => {
    const { side } = sideOf(user, params.id)
    side.pinned = !side.pinned
    return { isPinned: side.pinned }
  })

  route('POST', '/chats/:id/mute', ({ user, params }) => {
    const { side } = sideOf(user, params.id)
    side.muted = !side.muted
    return { isMuted: side.muted }
  })

  route('DELETE', '/chats/:id', ({ user, params }) => {
    const { chat, side } = sideOf(user, params.id)
    side.deleted = true
    // Otherwise the header would count what no list shows.
    markRead(
      historyOf(state, chat).filter(({ sender_id, status }) => sender_id !== user.id && status !== 'read'),
    )
  })

  route('GET', '/chats/:id/media', Gallery, ({ user, params, input }) => {
    const pictures = historyOf(state, enter(user, params.id)).filter(
      message => message.image_url || (input.type === 'all' && message.video_url),
    )
    const data = pictures
      .reverse()
      .slice(0, input.limit)
      .map(({ id, image_url, thumbnail_url, video_thumbnail, created_at }) => ({
        id,
        image_url,
        thumbnail_url: thumbnail_url ?? video_thumbnail,
        file_name: null,
        created_at,
      }))
    return { data }
  })
}

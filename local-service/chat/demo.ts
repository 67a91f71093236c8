import { randomUUID } from 'node:crypto'
import { newNotification } from '../accounts/notify'
import { plantCall, type Talk } from '../calls/demo'
import { messageAbout, missedCall } from '../calls/outcome'
import { ago, days, hours, idOf, positionOf, type PersonKey } from '../demo'
import type { State } from '../state'
import { place } from '../town/places'
import { keepFile } from '../uploads'
import { openChat, type DirectChat } from './chat'
import { files } from './demoFiles'
import { newMessage, type Draft } from './messages/message'

/** What people have written to each other; `requestId` names the finished request of Anna and Igor. */
export function plantChats(state: State, requestId: string) {
  plantRequestChat(state, requestId)

  plantChatOfDeletedRequest(state)

  const withOlga = open(state, 'anna', 'olga', 1 * days)
  withOlga.say('olga', 1 * days, { content: 'Смотри, мост откроют: https://news.invalid/most' })
  withOlga.say('anna', 1 * days - 2, { content: 'Наконец-то!' })
  withOlga.say('olga', 1 * days - 3, {
    document_url: keepFile(state, files.document),
    document_name: files.document.name,
    document_size: files.document.bytes.length,
    document_mimetype: files.document.type,
    ...unread,
  })

  const withIgor = open(state, 'anna', 'igor', 6 * hours)
  withIgor.chat.sides[idOf('anna')]!.pinned = true
  withIgor.call('igor', 6 * hours, { call_type: 'video', seconds: 192, isHeard: true })
  const missed = withIgor.call('igor', 5 * hours, { call_type: 'audio' })
  const notice = newNotification(idOf('anna'), 'call_missed', missedCall(state, missed))
  state.notifications.set(notice.id, { ...notice, is_read: true, created_at: missed.ended_at! })

  const withDmitry = open(state, 'anna', 'dmitry', 2 * days)
  withDmitry.chat.sides[idOf('anna')]!.muted = true
  withDmitry.say('dmitry', 2 * days, { content: 'Если что, компрессор у меня в багажнике.' })
}

function plantRequestChat(state: State, requestId: string) {
  const begun = 3 * days - 6
  const { say, call } = open(state, 'anna', 'igor', begun, requestId)
  say('igor', begun - 1, { content: 'Еду, буду минут через десять. Баллонный ключ с собой.' })
  say('anna', begun - 2, {
    content: '📍 Моя геолокация (±12м)',
    message_type: 'location',
    place: { ...positionOf(place(3)), accuracy: 12 },
  })
  const photo = keepFile(state, files.photo)
  say('anna', begun - 4, {
    content: 'Вот это колесо, гайки закисли.',
    image_url: photo,
    thumbnail_url: photo,
  })
  say('igor', begun - 9, { voice_url: keepFile(state, files.voice), voice_duration: 4 })
  say('igor', begun - 38, {
    content: 'Теперь держит.',
    video_url: keepFile(state, files.film),
    video_thumbnail: keepFile(state, files.filmPoster),
    video_duration: 4,
  })
  say('igor', begun - 40, { content: 'Готово. Подтяните гайки через 50 км.' })
  say('anna', begun - 41, {
    content: 'Спасибо огромное!',
    reactions: [{ emoji: '❤️', count: 1, users: [idOf('igor')] }],
  })
  call('anna', begun - 50, { call_type: 'audio' }, unread)
}

function plantChatOfDeletedRequest(state: State) {
  const begun = 21 * hours
  const { say } = open(state, 'sergey', 'dmitry', begun, randomUUID())
  say('dmitry', begun - 1, { content: 'Буду через полчаса.' })
  say('sergey', begun - 70, { content: 'Прошёл час. Вы едете?' })
  say('dmitry', begun - 95, { content: 'Сам меняй своё колесо.' })
  say('sergey', begun - 97, { content: 'Ясно.' })
}

const unread: Draft = { status: 'sent', read_at: null }

/** A chat of two people, and a way to fill it: all is read unless said otherwise. */
function open(state: State, one: PersonKey, other: PersonKey, minutesAgo: number, requestId?: string) {
  const chat: DirectChat = openChat(state, [idOf(one), idOf(other)], requestId)
  chat.created_at = ago(minutesAgo)
  function say(who: PersonKey, minutesAgo: number, draft: Draft) {
    const created_at = ago(minutesAgo)
    const read: Draft = { status: 'read', read_at: created_at }
    const message = newMessage(chat, idOf(who), { created_at, ...read, ...draft })
    state.messages.set(message.id, message)
    const visitors = message.status === 'read' ? chat.members : [idOf(who)]
    for (const id of visitors) chat.sides[id]!.visited_at = created_at
  }
  return {
    chat,
    say,
    call(from: PersonKey, minutesAgo: number, talk: Talk, mark: Draft = {}) {
      const call = plantCall(state, [from, from === one ? other : one], minutesAgo, talk, chat)
      say(from, minutesAgo, { ...messageAbout(call), ...mark })
      return call
    },
  }
}

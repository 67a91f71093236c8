import { ago, days, hours, idOf, keys, positionOf, type PersonKey } from '../demo'
import type { State } from '../state'
import { place } from '../town/places'
import { cities, openGroup } from './groups'
import { newMessage, readKey, type Draft } from './messages/message'

/** What drivers tell each other in the rooms of their cities, and in that of everybody. */
export function plantGroups(state: State) {
  const kaliningrad = open(state, 'Калининград', ['anna', 'igor', 'olga', 'dmitry', 'sergey'])
  const warning = kaliningrad.say('sergey', 1 * days, {
    content: 'На Московском у дома 40 яма во всю полосу, держитесь левее.',
    reactions: [{ emoji: '👍', count: 2, users: [idOf('igor'), idOf('anna')] }],
  })
  kaliningrad.chat.pinned_message_id = warning.id
  kaliningrad.say('olga', 1 * days - 6, {
    content: 'Спасибо, вчера чуть колесо там не оставила.',
    reply_to_id: warning.id,
  })
  kaliningrad.say('dmitry', 1 * days - 9, {
    content: '📍 Моя геолокация (±12м)',
    message_type: 'location',
    place: { ...positionOf(place(5)), accuracy: 12 },
  })
  kaliningrad.allHaveRead()
  kaliningrad.say('igor', 1 * hours, { content: 'Кто-нибудь знает шиномонтаж, который работает ночью?' })
  kaliningrad.say('sergey', 1 * hours - 4, {
    content: 'На площади Калинина, у заправки. До двух точно.',
    edited_at: ago(1 * hours - 5),
  })

  const zelenogradsk = open(state, 'Зеленоградск', ['anna', 'igor', 'olga'])
  zelenogradsk.say('olga', 1 * days, { content: 'Парковка у променада закрыта до вечера.' })
  zelenogradsk.say('igor', 1 * days - 3, { content: 'Спасибо, объеду.' })
  zelenogradsk.allHaveRead()

  const everybody = open(state, null, keys)
  everybody.say('dmitry', 1 * days, {
    content: 'Всем ровной дороги! Завтра обещают гололёд.',
    reactions: [{ emoji: '🚗', count: 1, users: [idOf('olga')] }],
  })
  everybody.allHaveRead()
}

/** The room of a city, or of everybody, and ways to fill it. */
function open(state: State, cityName: string | null, members: PersonKey[]) {
  const chat = openGroup(
    state,
    cities.find(({ name }) => name === cityName),
  )
  chat.members = members.map(idOf)
  chat.created_at = ago(30 * days)
  let read_at = chat.created_at
  return {
    chat,
    say(who: PersonKey, minutesAgo: number, draft: Draft) {
      const message = newMessage(chat, idOf(who), { created_at: ago(minutesAgo), ...draft })
      state.messages.set(message.id, message)
      read_at = message.created_at
      return message
    },
    /** Up to the newest message so far. */
    allHaveRead() {
      for (const user_id of chat.members)
        state.groupReads.set(readKey(chat, user_id), { chat_id: chat.id, user_id, read_at })
    },
  }
}

import { ago, days, idOf } from '../demo'
import type { State } from '../state'
import { keepFile } from '../uploads'
import { openChat, type Chat } from './chat'
import { files } from './demoFiles'
import { historyOf, newMessage } from './messages/message'

const sentences = [
  'Ты где?',
  'Стою на Московском, тут опять пробка до самого моста.',
  'Ок',
  'Завтра обещают гололёд. Я с утра поеду потихоньку, могу захватить тебя у вокзала, если тебе удобно к восьми.',
  'Спасибо!',
  'Купила новые щётки, старые скрипели так, что оборачивались прохожие.\nТеперь тишина.',
  'Посмотри, пожалуйста, когда у тебя меняли масло. Мне в сервисе сказали через десять тысяч, а в книжке написано через пятнадцать. Кому верить, не знаю. Сосед вообще говорит, что каждые семь, но он и машину моет два раза в день.',
]

/** Fills the chat of Anna and Olga up to so many messages, and so the room of Kaliningrad. */
export function plantLongChat(state: State, count: number) {
  fill(state, openChat(state, [idOf('anna'), idOf('olga')]), count)
  const room = [...state.groupChats.values()].find(({ city_name }) => city_name === 'Калининград')!
  fill(state, room, count)
}

/** Every tenth message has a photo. The oldest is number 1. */
export function fill(state: State, chat: Chat, count: number) {
  const missing = count - historyOf(state, chat).length
  for (let number = 1; number <= missing; number++) {
    const created_at = ago(2 * days + (missing - number) * 37)
    const image_url = number % 10 === 0 ? keepFile(state, files.photo) : null
    // Everybody writes two or three in a row.
    const author = chat.members[Math.floor((number + 3) / 2.5) % chat.members.length]!
    const message = newMessage(chat, author, {
      content: `${number}. ${sentences[number % sentences.length]}`,
      created_at,
      status: 'read',
      read_at: created_at,
      image_url,
      thumbnail_url: image_url,
    })
    state.messages.set(message.id, message)
  }
}

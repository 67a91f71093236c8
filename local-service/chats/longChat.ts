import { ago, days, idOf } from '../demo'
import type { State } from '../state'
import { keepFile } from '../uploads'
import { openChat } from './chat'
import { files } from './files'
import { historyOf, newMessage } from './message'

const sentences = [
  'Ты где?',
  'Стою на Московском, тут опять пробка до самого моста.',
  'Ок',
  'Завтра обещают гололёд. Я с утра поеду потихоньку, могу захватить тебя у вокзала, если тебе удобно к восьми.',
  'Спасибо!',
  'Купила новые щётки, старые скрипели так, что оборачивались прохожие.\nТеперь тишина.',
  'Посмотри, пожалуйста, когда у тебя меняли масло. Мне в сервисе сказали через десять тысяч, а в книжке написано через пятнадцать. Кому верить, не знаю. Сосед вообще говорит, что каждые семь, но он и машину моет два раза в день.',
]

/** Fills the chat of Anna and Olga up to so many messages, every tenth with a photo. The oldest is number 1. */
export function plantLongChat(state: State, count: number) {
  const chat = openChat(state, [idOf('anna'), idOf('olga')])
  const missing = count - historyOf(state, chat).length
  for (let number = 1; number <= missing; number++) {
    const created_at = ago(2 * days + (missing - number) * 37)
    const image_url = number % 10 === 0 ? keepFile(state, files.photo) : null
    const message = newMessage(chat, idOf(number % 5 < 2 ? 'olga' : 'anna'), {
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

/*
 * Plants two support tickets for Anna, each opened first and then filled with messages at times
 * that move towards the present. The first stays open with an administrator assigned; the second
 * is answered and closed.
 */
import { ago, days, hours, idOf } from '../demo'
import type { State } from '../state'
import { openTicket, setStatus, write } from './ticket'

/** Anna waits for a code, and support for her; an older ticket of hers is closed. */
export function plantTickets(state: State) {
  const code = openTicket(
    state,
    idOf('anna'),
    {
      category: 'general',
      subject: 'Не приходит код подтверждения',
      message: 'Меняю почту, а письма с кодом нет уже час. В спаме тоже пусто.',
    },
    ago(2 * days),
  )
  // Null stands where the answers below have 4, the administrator's id: this message is Anna's
  // own.
  write(state, code, 'Со вчерашнего дня так и не пришло.', null, ago(1 * days))
  write(
    state,
    code,
    'Здравствуйте, Анна! Нашли причину: почтовый ящик был переполнен. Попробуйте ещё раз и напишите, пришёл ли код.',
    4,
    ago(3 * hours),
  )
  code.assigned_admin_id = 4

  const map = openTicket(
    state,
    idOf('anna'),
    {
      category: 'suggestion',
      subject: 'Добавьте тёмную карту',
      message: 'Ночью светлая карта слепит за рулём.',
      ai_consent: { enabled: true, version: 'support-ai-2026-09-19.v1' },
    },
    ago(40 * days),
  )
  write(
    state,
    map,
    'Спасибо за идею! Тёмная карта уже есть: она включается вместе с тёмной темой.',
    4,
    ago(39 * days),
  )
  // Cleared after the last message, so that the old ticket starts with nothing unread.
  map.user_unread_count = 0
  setStatus(map, 'closed', ago(38 * days))
}

import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import {
  JOURNAL_KINDS,
  JOURNAL_STATUSES,
  type WorkJournalEntry,
} from '../../../src/admin/system/workJournal/journalPage'
import { ago, days, hours } from '../../demo'
import { rows, rowsUpTo } from '../../fields'
import type { Service } from '../../service'
import type { State } from '../../state'

/** What the assistant, a scheduled check or an administrator has noted, and what the owner has decided. */
export interface JournalEntry extends Omit<WorkJournalEntry, 'evidence'> {
  evidence: unknown
}

const List = v.object({
  /** Joined by commas. */
  status: v.pipe(
    v.string(),
    v.transform(text => text.split(',')),
    v.array(v.picklist(JOURNAL_STATUSES)),
  ),
  limit: v.optional(rowsUpTo(200), '25'),
  offset: v.optional(rows, '0'),
  kind: v.optional(v.picklist(JOURNAL_KINDS)),
})

/** What was found out about cases, and what the owner has decided. */
export function adminWorkJournal({ admin, state }: Service) {
  admin('logs_access')('GET', '/admin/work-journal', List, ({ input }) => {
    const { status, kind, limit, offset } = input
    const all = [...state.workJournal.values()]
    const awaitingOwner = all.filter(entry => entry.status === 'awaiting_owner').length
    const open = all.filter(entry => entry.status === 'open').length
    const wanted = all
      .filter(entry => status.includes(entry.status) && (!kind || entry.kind === kind))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    const entries = wanted.slice(offset, offset + limit)
    const total = wanted.length
    return {
      schemaVersion: 1,
      entries,
      open: { total: open + awaitingOwner, awaitingOwner },
      pagination: { limit, offset, total, hasMore: offset + entries.length < total },
      generatedAt: new Date().toISOString(),
    }
  })
}

type Note = Pick<JournalEntry, 'kind' | 'status' | 'title' | 'summary'> & Partial<JournalEntry>

/** Entries with a decision were delivered to the owner an hour after they were written, and decided three hours later. */
function addEntry(state: State, minutesAgo: number, note: Note) {
  const createdAt = ago(minutesAgo)
  const decidedAt = note.ownerDecision ? ago(minutesAgo - 4 * hours) : null
  const isOver = !['open', 'awaiting_owner'].includes(note.status)
  const entry: JournalEntry = {
    id: randomUUID(),
    origin: 'assistant',
    subjectType: 'general',
    subjectId: null,
    details: null,
    evidence: null,
    proposedReply: null,
    ownerDecision: null,
    ownerDecidedAt: decidedAt,
    deliveredAt: decidedAt || note.status === 'awaiting_owner' ? ago(minutesAgo - 1 * hours) : null,
    resolvedAt: isOver ? (decidedAt ?? createdAt) : null,
    resolvedNote: null,
    createdAt,
    updatedAt: decidedAt ?? createdAt,
    ...note,
  }
  state.workJournal.set(entry.id, entry)
}

export function plantWorkJournal(state: State) {
  const add = (minutesAgo: number, note: Note) => addEntry(state, minutesAgo, note)
  add(2 * hours, {
    kind: 'analysis',
    status: 'awaiting_owner',
    subjectType: 'support_ticket',
    subjectId: 'ticket-1042',
    title: 'Не приходит код на новый номер',
    summary:
      'Водитель сменил оператора, и сообщения с кодом до него не доходят. Адрес почты подтверждён, войти можно по нему.',
    details:
      'За час отправлено три кода, ни один не доставлен. У других номеров этого оператора то же самое со вчерашнего вечера. Вход по почте работает.',
    evidence: { sent: 3, delivered: 0, operator: 'Маяк', since: 'вчера, 21:40', otherNumbers: 14 },
    proposedReply:
      'Здравствуйте! Коды на номера вашего оператора сейчас задерживаются. Пока войдите по электронной почте: на странице входа выберите «Войти по почте». Напишем, когда сообщения снова пойдут.',
  })
  add(5 * hours, {
    kind: 'task',
    status: 'open',
    origin: 'admin',
    title: 'Проверить телефоны эвакуаторов на выходные',
    summary: 'Два номера из списка не отвечают после 22:00. Дозвониться, уточнить часы и обновить список.',
  })
  add(9 * hours, {
    kind: 'remark',
    status: 'open',
    subjectType: 'error',
    subjectId: '17',
    title: 'Карта дольше открывается при слабой связи',
    summary:
      'С утра 12 одинаковых сообщений: плитки карты грузятся дольше 20 секунд. Заявки при этом создаются.',
    evidence: ['tiles: timeout', 'network: 2g', 'repeat: 12'],
  })
  add(1 * days, {
    kind: 'analysis',
    status: 'awaiting_owner',
    subjectType: 'complaint',
    subjectId: '6',
    title: 'Две жалобы на одного помощника за неделю',
    summary:
      'Обе о грубости. Раньше жалоб не было, оценка 4,5. Предлагается предупреждение, а не блокировка.',
  })
  add(2 * days, {
    kind: 'analysis',
    status: 'approved',
    subjectType: 'support_ticket',
    subjectId: 'ticket-1031',
    title: 'Деньги переведены, а помощник их не видит',
    summary: 'Перевод ушёл на старый номер помощника. Банк вернёт его сам в течение трёх дней.',
    proposedReply:
      'Здравствуйте! Перевод ушёл на прежний номер помощника, банк вернёт его в течение трёх дней. Новый номер уже указан в заявке.',
    ownerDecision: 'approved',
  })
  add(3 * days, {
    kind: 'task',
    status: 'done',
    subjectType: 'release',
    subjectId: '1.3.366',
    title: 'Сверить тексты нового выпуска',
    summary: 'В описании выпуска не сказано о поиске заправок. Добавить одну фразу на обоих языках.',
    ownerDecision: 'edited',
    resolvedNote: 'Фраза добавлена, описание опубликовано.',
  })
  add(4 * days, {
    kind: 'analysis',
    status: 'rejected',
    subjectType: 'complaint',
    subjectId: '3',
    title: 'Просьба заблокировать соседа по гаражу',
    summary: 'Спор не связан с помощью на дороге, в переписке нарушений нет. Предложено заблокировать обоих.',
    ownerDecision: 'rejected',
    resolvedNote: 'Не блокируем: к нам это не относится.',
  })
  add(6 * days, {
    kind: 'remark',
    status: 'dismissed',
    subjectType: 'error',
    subjectId: '9',
    title: 'Ошибка входа повторилась дважды',
    summary: 'Оба раза человек ошибся в пароле. Это не сбой.',
  })
  // Each morning a check sums up the day before.
  for (let day = 1; day <= 22; day++) {
    const [asked, helped] = [9 + ((day * 5) % 8), 8 + ((day * 3) % 6)]
    add(day * days + 30, {
      kind: 'digest',
      status: 'done',
      origin: 'scheduler',
      title: 'Сводка за день',
      summary: `Новых заявок: ${asked}, завершено: ${Math.min(asked, helped)}. Обращений в поддержку: ${day % 4}, без ответа не осталось.`,
    })
  }
}

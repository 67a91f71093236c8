/*
 * Collects errors reported by clients into one record per distinct error, and plants a set of
 * examples. A report first passes the schema, which repairs or empties bad texts and counts, and
 * then either raises the count of a known record or becomes a new one. Records are changed in
 * place in the shared map, so whoever holds one sees later counts and its resolution. The examples
 * take the same way as real reports and get their times corrected afterwards.
 */
import * as v from 'valibot'
import { ReportedLevel, type ErrorLogEntry } from '../../../src/admin/system/errors/errorReplies'
import { hideCredentials } from '../../../src/admin/system/errors/hideCredentials'
import { ago, days, hours } from '../../demo'
import type { State } from '../../state'

/**
 * Turns whatever was sent into cleaned text or null: a missing value, null or a number such as 42
 * becomes an empty string first, and an empty result becomes null. The length goes to
 * hideCredentials together with the text.
 */
const text = (length: number) =>
  v.pipe(
    v.nullish(v.fallback(v.string(), ''), ''),
    v.transform(text => hideCredentials(text, length) || null),
  )

/** What somebody has met. Anybody can send it, so nothing in it is certain, and nothing is refused. */
export const ErrorReport = v.object({
  level: v.optional(ReportedLevel, 'error'),
  message: v.pipe(
    text(2000),
    v.transform(message => message ?? 'Ошибка без текста'),
  ),
  stack: text(5000),
  source: text(255),
  category: text(100),
  /** How often it has happened since it was reported last. */
  repeat_count: v.fallback(v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(1_000_000)), 1),
})

/** Counts an error that is known already, also one that was resolved. */
export function recordError(
  { errorRecords }: State,
  { repeat_count, ...report }: v.InferOutput<typeof ErrorReport>,
  at = new Date().toISOString(),
): ErrorLogEntry {
  const { level, source, category, message } = report
  // An array in JSON keeps the parts apart, so "a" with "b,c" can't be mistaken for "a,b" with
  // "c", and null differs from the text "null". The stack isn't part of the key: the same message
  // with another stack counts as the same error.
  const key = JSON.stringify([level, source, category, message])
  const known = errorRecords.get(key)
  // Only the count and the last time move. The id, the first stack, the first time and any
  // resolution stay as they were: 14 occurrences and a report of 3 more give 17.
  if (known) {
    known.occurrenceCount += repeat_count
    known.lastOccurred = at
    return known
  }
  // The id follows from the size of the map, so the first record gets 1 and the next 2. That keeps
  // ids distinct only as long as records are never removed. The repeat count is taken out of the
  // report and starts the total instead.
  const record: ErrorLogEntry = {
    id: errorRecords.size + 1,
    ...report,
    occurrenceCount: repeat_count,
    firstOccurred: at,
    lastOccurred: at,
    resolved: false,
    resolvedAt: null,
    resolvedBy: null,
    resolvedNote: null,
  }
  errorRecords.set(key, record)
  // This is the very object in the map, not a copy; the planting below relies on that when it sets
  // the last time.
  return record
}

/**
 * Changes the record itself and leaves its counts and times of occurrence alone. Resolving it a
 * second time replaces the earlier date, person and note.
 */
export function resolveError(record: ErrorLogEntry, by: number, note: string, at = new Date().toISOString()) {
  Object.assign(record, { resolved: true, resolvedAt: at, resolvedBy: by, resolvedNote: note })
}

/**
 * All times are distances back from now, so first must be at least as large as last, and resolved
 * no larger than last. A row without resolved stays open.
 */
type Row = [
  report: Partial<Record<'level' | 'stack' | 'source' | 'category', string>> & { message: string },
  times: number,
  /** In minutes before now. */
  first: number,
  last: number,
  resolved?: number,
]

export function plantErrors(state: State) {
  // The list starts with what happened most recently. Reversed, the oldest is recorded first and
  // gets id 1, so higher ids belong to later errors.
  for (const [report, times, first, last, resolved] of errors.toReversed()) {
    // The row comes last in the spread and so overrides the defaults; a row with only a message
    // and a stack becomes a frontend error of category GlobalError.
    const sent = { level: 'error', source: 'frontend', category: 'GlobalError', ...report }
    const record = recordError(state, v.parse(ErrorReport, { ...sent, repeat_count: times }), ago(first))
    // recordError has set both times to the first occurrence. For the first row that means two
    // days ago, and this moves the last one to nine minutes ago.
    record.lastOccurred = ago(last)
    if (resolved) resolveError(record, 1, 'resolved_from_admin_error_log_v1', ago(resolved))
  }
}

const mapStack = `TypeError: Cannot read properties of undefined (reading 'lat')
    at moveMarker (/assets/map-B7xk2.js:14:2210)
    at followHelper (/assets/map-B7xk2.js:14:5871)
    at Socket.<anonymous> (/assets/live-D1aQ9.js:3:904)`

/**
 * Rows must differ in level, source, category or message, after defaults, or two would merge into
 * one record with their counts added. Keep them sorted by last occurrence, most recent first,
 * since the ids follow from the order. Where an error happened once, first and last are equal.
 */
const errors: Row[] = [
  [{ message: "Cannot read properties of undefined (reading 'lat')", stack: mapStack }, 14, 2 * days, 9],
  [{ message: 'Карта не загрузилась: сервер плиток не отвечает', category: 'map' }, 37, 5 * days, 25],
  [
    { message: 'Запрос /api/v1/requests прерван по времени', category: 'api', level: 'warning' },
    112,
    20 * days,
    40,
  ],
  [
    {
      message: 'java.lang.OutOfMemoryError: Failed to allocate',
      source: 'android',
      category: 'native_crash',
    },
    3,
    4 * days,
    70,
  ],
  [
    { message: 'Blocked script: inline', source: 'csp', category: 'csp_violation', level: 'warning' },
    8,
    6 * days,
    2 * hours,
  ],
  [
    { message: 'Не удалось сохранить черновик заявки: хранилище переполнено', category: 'storage' },
    2,
    9 * hours,
    3 * hours,
  ],
  [
    { message: 'Установлена новая версия приложения', category: 'updates', level: 'info' },
    61,
    8 * days,
    4 * hours,
  ],
  [
    { message: 'ResizeObserver loop completed with undelivered notifications.', level: 'warning' },
    240,
    25 * days,
    5 * hours,
  ],
  [
    { message: 'Фото к заявке не отправлено: соединение разорвано', category: 'upload' },
    6,
    3 * days,
    7 * hours,
  ],
  [
    { message: 'Микрофон занят другим приложением', category: 'call', level: 'warning' },
    4,
    7 * days,
    9 * hours,
  ],
  [
    { message: 'WebSocket is already in CLOSING or CLOSED state.', category: 'live' },
    19,
    12 * days,
    11 * hours,
  ],
  [
    { message: 'Маршрут не построен: точка вне дорог', category: 'routing', level: 'info' },
    5,
    2 * days,
    14 * hours,
  ],
  [
    { message: 'ANR: Input dispatching timed out', source: 'android', category: 'native_crash' },
    2,
    10 * days,
    18 * hours,
  ],
  [
    { message: 'Loading chunk 214 failed.', category: 'UnhandledRejection' },
    23,
    15 * days,
    1 * days,
    20 * hours,
  ],
  [
    { message: 'Голосовое сообщение не воспроизводится: формат не поддерживается', category: 'chat' },
    3,
    5 * days,
    1 * days + 60,
  ],
  [
    { message: 'Геолокация запрещена пользователем', category: 'location', level: 'warning' },
    88,
    28 * days,
    1 * days + 200,
  ],
  [{ message: 'Уведомление показано без значка', category: 'push', level: 'debug' }, 12, 9 * days, 2 * days],
  [{ message: 'Не загрузились отзывы помощника', category: 'profile' }, 1, 2 * days + 30, 2 * days + 30],
  [
    { message: 'Blocked image: http://', source: 'csp', category: 'csp_violation', level: 'info' },
    2,
    11 * days,
    3 * days,
  ],
  [
    { message: 'Звонок завершён: нет ни одного общего кодека', category: 'call' },
    1,
    4 * days,
    4 * days,
    3 * days,
  ],
  [
    { message: 'Заявка открыта дважды с одного устройства', category: 'requests', level: 'warning' },
    2,
    6 * days,
    5 * days,
  ],
  [{ message: 'Кэш карты очищен: нет места', category: 'map', level: 'info' }, 9, 16 * days, 6 * days],
  [
    { message: 'AbortError: The user aborted a request.', category: 'UnhandledRejection', level: 'warning' },
    31,
    21 * days,
    7 * days,
  ],
  [
    { message: 'Камера не открылась', source: 'android', category: 'camera' },
    2,
    9 * days,
    8 * days,
    7 * days,
  ],
  [{ message: 'Неизвестный вид заявки в сохранённом списке', category: 'requests' }, 4, 14 * days, 9 * days],
  [
    { message: 'Время устройства отстаёт на 3 часа', category: 'api', level: 'debug' },
    1,
    11 * days,
    11 * days,
  ],
  [{ message: 'Оплата подтверждена дважды', category: 'payments' }, 1, 13 * days, 13 * days, 12 * days],
  [
    { message: 'Сообщение чата расшифровано не полностью', category: 'chat', level: 'warning' },
    3,
    19 * days,
    15 * days,
  ],
  [
    { message: 'Не найден перевод: requests.type.other', category: 'texts', level: 'debug' },
    7,
    24 * days,
    20 * days,
  ],
  [
    { message: 'NotFoundError: The object can not be found here.', category: 'GlobalError' },
    5,
    29 * days,
    26 * days,
  ],
]

import { randomUUID } from 'node:crypto'
import { LOG_CATEGORIES } from '../../../src/admin/system/logs/logCategories'
import { ago, days, hours } from '../../demo'
import type { State } from '../../state'

type LogCategory = (typeof LOG_CATEGORIES)[number]

/** A line of what the service notes of itself. */
export interface LogLine {
  id: string
  timestamp: string
  level: 'ERROR' | 'WARN' | 'INFO' | 'DEBUG'
  category: LogCategory
  message: string
  data?: unknown
}

/** Notes something that has just happened. Everybody who may read the log sees it, so it must hold no secret. */
export function writeLog(
  state: State,
  line: Omit<LogLine, 'id' | 'timestamp'>,
  timestamp = new Date().toISOString(),
) {
  state.serverLog.push({ id: randomUUID(), timestamp, ...line })
}

/** The lines of a category, newest first. */
export const readLog = ({ serverLog }: State, category: LogCategory | 'all') =>
  serverLog.filter(line => category === 'all' || line.category === category).reverse()

/** Removes what is older than so many days, and tells for each category what has gone and what has stayed. */
export function cleanLog(state: State, keptDays: number, category: LogCategory | 'all' = 'all') {
  const oldest = ago(keptDays * days)
  const isMeant = (line: LogLine) => category === 'all' || line.category === category
  const isOld = (line: LogLine) => isMeant(line) && line.timestamp < oldest
  const meant = state.serverLog.filter(isMeant)
  const files = LOG_CATEGORIES.filter(name => category === 'all' || name === category).map(name => {
    const lines = meant.filter(line => line.category === name)
    const removed = lines.filter(isOld).length
    return { category: name, removed, kept: lines.length - removed }
  })
  state.serverLog = state.serverLog.filter(line => !isOld(line))
  const removed = meant.filter(isOld).length
  return { removed, kept: meant.length - removed, files }
}

/** What happens again and again, and what belongs to it each time. */
const usual: [LogLine['level'], LogCategory, message: string, data?: (time: number) => object][] = [
  ['INFO', 'system', 'Плановая проверка состояния завершена', time => ({ durationMs: 38 + (time % 9) })],
  ['DEBUG', 'requests', 'GET /api/v1/requests/nearby: 200', time => ({ durationMs: 14 + (time % 23) })],
  ['INFO', 'auth', 'Просроченные сессии удалены', time => ({ sessions: 3 + (time % 5) })],
  ['DEBUG', 'database', 'Обновлён индекс заявок по месту', time => ({ records: 420 + time * 7 })],
  [
    'WARN',
    'websocket',
    'Клиент не ответил на проверку связи, соединение закрыто',
    () => ({ afterMs: 20_000 }),
  ],
  ['INFO', 'system', 'Каталог заправок обновлён', time => ({ stations: 212 + (time % 4) })],
  ['WARN', 'security', 'Превышено число попыток входа, вход приостановлен на 15 минут'],
  [
    'WARN',
    'requests',
    'Медленный ответ: GET /api/v1/geocoding/search',
    time => ({ durationMs: 3100 + time * 40 }),
  ],
  ['INFO', 'websocket', 'Соединения перераспределены после перезапуска'],
  [
    'ERROR',
    'errors',
    'Письмо не отправлено: почтовый сервер не отвечает',
    time => ({ attempt: 1 + (time % 3) }),
  ],
  ['INFO', 'database', 'Резервная копия создана', time => ({ sizeKb: 17_200 + time * 12 })],
]

/** One bad night, as it is found in the log afterwards. */
const incident: [minute: number, LogLine['level'], LogCategory, message: string, data?: object][] = [
  [0, 'WARN', 'database', 'Свободных соединений с базой осталось мало', { free: 2, total: 40 }],
  [2, 'ERROR', 'database', 'Соединение с базой потеряно: время ожидания истекло', { waitedMs: 30_000 }],
  [2, 'ERROR', 'errors', 'POST /api/v1/requests: заявка не сохранена', { status: 500, retried: true }],
  [3, 'WARN', 'websocket', 'Очередь событий растёт', { waiting: 184 }],
  [5, 'INFO', 'database', 'Соединение с базой восстановлено', { downSeconds: 171 }],
]

/** A month of an ordinary service. */
export function plantServerLog(state: State) {
  const many = 60 - incident.length
  for (let time = 1; time <= many; time++) {
    const [level, category, message, dataOf] = usual[time % usual.length]!
    const data = dataOf && { data: dataOf(time) }
    writeLog(state, { level, category, message, ...data }, ago((1 - time / many) * 30 * days + 9 * hours))
  }
  for (const [minute, level, category, message, data] of incident) {
    writeLog(state, { level, category, message, data }, ago(5 * hours - minute))
  }
}

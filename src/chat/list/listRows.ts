import type { ChatMessage } from '@/server/device/chatMessages'
import { senderOf } from '@/server/device/chatMessages'
import { startOfDay, writtenAt } from '../text/messageTime'

/** What stands in the list, one below the other. */
export type ListRow =
  | { kind: 'day'; key: string; time: number }
  /** Before the first message that the person hadn't read when they came. */
  | { kind: 'new'; key: 'new' }
  | MessageListRow
  /** Below everything, so that whoever is at the end sees that somebody is writing. */
  | { kind: 'end'; key: 'end' }

export interface MessageListRow {
  kind: 'message'
  key: string
  message: ChatMessage
  /** The first and the last of several messages that one person has written in a row. */
  isFirst: boolean
  isLast: boolean
}

const END: ListRow = { kind: 'end', key: 'end' }
const NEW: ListRow = { kind: 'new', key: 'new' }

/** A message keeps its row when the service gives it another id. */
export const rowKey = ({ client_msg_id, id }: ChatMessage): string => String(client_msg_id || id)

/** System messages belong to nobody. */
const writerOf = (message: ChatMessage | undefined) =>
  message && message.message_type !== 'system' ? (senderOf(message) ?? '') : undefined

export function listRows(messages: readonly ChatMessage[], firstNew: string | null): ListRow[] {
  const rows: ListRow[] = []
  let day = { start: 0, end: 0 }
  let writer: string | undefined
  let last: MessageListRow | undefined

  for (const message of messages) {
    const key = rowKey(message)
    const time = writtenAt(message)
    const before = rows.length
    if (time < day.start || time >= day.end) {
      day = { start: startOfDay(time), end: startOfDay(time, 1) }
      rows.push({ kind: 'day', key: `day ${day.start}`, time })
    }
    if (key === firstNew) rows.push(NEW)

    const from = writerOf(message)
    const isFirst = from === undefined || from !== writer || rows.length > before
    if (last) last.isLast = isFirst
    writer = from
    last = { kind: 'message', key, message, isFirst, isLast: true }
    rows.push(last)
  }
  rows.push(END)
  return rows
}

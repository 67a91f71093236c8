import { senderIdOf, writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import { startOfDay } from '../text/messageTime'

/** A message as it stands in the list. */
export interface MessageListRow {
  key: string
  message: ChatMessage
  /** The time of the first message of a day, which stands above it. */
  day: number | null
  /** The first that the person hadn't read when they came. */
  isFirstNew: boolean
  /** The first and the last of several messages that one person has written in a row. */
  isFirst: boolean
  isLast: boolean
}

/** Below everything, so that whoever is at the end sees that somebody is writing. */
const END = { key: 'end', message: null } as const
export type ListRow = MessageListRow | typeof END

/** A message keeps its row when the service gives it another id. */
export const rowKey = ({ client_msg_id, id }: ChatMessage): string => String(client_msg_id || id)

/** System messages belong to nobody. */
const writerOf = (message: ChatMessage) =>
  message.message_type === 'system' ? undefined : (senderIdOf(message) ?? '')

export function listRows(messages: readonly ChatMessage[], firstNew: string | null): ListRow[] {
  const rows: MessageListRow[] = []
  let today = { start: 0, end: 0 }
  let writer: string | undefined
  for (const message of messages) {
    const key = rowKey(message)
    const time = writtenAt(message)
    const isNewDay = time < today.start || time >= today.end
    if (isNewDay) today = { start: startOfDay(time), end: startOfDay(time, 1) }
    const isFirstNew = key === firstNew

    const writerBefore = writer
    writer = writerOf(message)
    const isFirst = isNewDay || isFirstNew || writer === undefined || writer !== writerBefore
    const before = rows.at(-1)
    if (before) before.isLast = isFirst
    rows.push({ key, message, day: isNewDay ? time : null, isFirstNew, isFirst, isLast: true })
  }
  return [...rows, END]
}

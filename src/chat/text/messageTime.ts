import { formatDate } from '@/lib/formatDate'
import { dateLocale, defineTexts } from '@/lib/texts'
import { writtenAt, type ChatMessage } from '@/server/device/chatMessages'

const t = defineTexts('messageTime', {
  today: ['Сегодня', 'Today'],
  yesterday: ['Вчера', 'Yesterday'],
  now: ['сейчас', 'now'],
})

const said = (time: number, options: Intl.DateTimeFormatOptions) =>
  Number.isNaN(time) ? '' : formatDate(time, options)

/** Such as "09:05". */
export const timeOfDay = (time: number): string => said(time, { hour: '2-digit', minute: '2-digit' })

/** Such as "24.12, 09:05". */
export const dayAndTime = (time: number): string =>
  said(time, { day: '2-digit', month: '2-digit', hour: '2-digit', minute: '2-digit' })

export const startOfDay = (time: number, daysLater = 0): number => {
  const day = new Date(time)
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + daysLater).getTime()
}

/** The day as people name it. */
export function dayLabel(time: number, now: number): string {
  const day = startOfDay(time)
  if (day === startOfDay(now)) return t('today')
  if (day === startOfDay(now, -1)) return t('yesterday')
  return said(time, { day: 'numeric', month: 'long' })
}

/** When a message was written: the time of day, or where it counts, how long ago. */
export function messageTime(message: ChatMessage, now: number, isRelative: boolean): string {
  const time = writtenAt(message)
  if (!isRelative) return timeOfDay(time)
  const minutes = Math.trunc((now - time) / 60_000)
  if (minutes < 1) return t('now')
  if (minutes < 60) return new Intl.RelativeTimeFormat(dateLocale()).format(-minutes, 'minute')
  if (time >= startOfDay(now)) return timeOfDay(time)
  return said(time, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' })
}

import { dateLocale, defineTexts } from '@/lib/texts'
import type { ChatMessage } from '@/server/device/chatMessages'

const t = defineTexts('messageTime', {
  today: ['Сегодня', 'Today'],
  yesterday: ['Вчера', 'Yesterday'],
})

/** When it was written; NaN when nobody knows. */
export const writtenAt = ({ createdAt, created_at }: ChatMessage): number =>
  new Date((createdAt || created_at || NaN) as string).getTime()

const said = (time: number, options: Intl.DateTimeFormatOptions) =>
  Number.isNaN(time) ? '' : new Intl.DateTimeFormat(dateLocale(), options).format(time)

/** Such as "09:05". */
export const timeOfDay = (time: number): string => said(time, { hour: '2-digit', minute: '2-digit' })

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

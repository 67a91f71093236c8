import { shortDate } from '@/lib/formatDate'
import t from './newsTexts'

const DAY = 24 * 60 * 60 * 1000

/** When something was published, such as "Вчера" or "12 дек."; empty when nobody knows. */
export function newsDate(publishedAt: string | null | undefined, now: number): string {
  const time = Date.parse(publishedAt ?? '')
  if (isNaN(time)) return ''
  const days = Math.floor((now - time) / DAY)
  if (days <= 0) return t('today')
  if (days === 1) return t('yesterday')
  if (days < 7) return t('daysAgo', { count: days })
  return shortDate(time)
}

import dayjs from 'dayjs'
import { dateLocale } from '@/lib/texts'
import { routeHistory as t } from './placesTexts'

/** When somebody has driven, as one would say it. */
export function routeDate(time: string) {
  const date = dayjs(time)
  const clock = { hour: '2-digit', minute: '2-digit' } as const
  const said = (options: Intl.DateTimeFormatOptions) => date.toDate().toLocaleString(dateLocale(), options)
  if (!date.isValid()) return ''
  if (date.isSame(dayjs(), 'day')) return t('today', { time: said(clock) })
  if (date.isSame(dayjs().subtract(1, 'day'), 'day')) return t('yesterday', { time: said(clock) })
  return said({ day: 'numeric', month: 'short', ...clock })
}

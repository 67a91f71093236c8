import { dateAndTime } from '@/lib/exactTime'
import t from './administratorsTexts'

/** When it was, or that nobody knows. */
export function momentText(moment: unknown): string {
  const text = String(moment ?? '')
  if (!text) return t('value.never')
  return isNaN(Date.parse(text)) ? t('value.unknownDate') : dateAndTime(text)
}

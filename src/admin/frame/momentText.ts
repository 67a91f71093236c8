import { dateAndTime } from '@/lib/formatDate'
import t from './frameTexts'

/** When something was; that it has never been, or that nobody knows. */
export function momentText(moment: unknown): string {
  const text = String(moment ?? '')
  if (!text) return t('never')
  return isNaN(Date.parse(text)) ? t('unknownDate') : dateAndTime(text)
}

import { dateLocale } from '@/lib/texts'
import t from './mcpTexts'

/** A moment with its year, such as "24 дек. 2026 г., 21:05"; without one it has never been. */
export const mcpDate = (time: string | null): string =>
  time
    ? new Date(time).toLocaleString(dateLocale(), { dateStyle: 'medium', timeStyle: 'short' })
    : t('value.never')

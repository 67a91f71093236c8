import type { Locale } from '@/lib/texts'

export const normalizeNotificationLocale = (value: unknown): Locale =>
  typeof value === 'string' && value.trim().toLowerCase() === 'en' ? 'en' : 'ru'

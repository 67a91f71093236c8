import type { Locale } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import type { NotificationCatalog } from './catalog'
import { GENERIC_PRESENTATION } from './genericPresentation'

/**
 * What a notice says. The push message only names it: its own words could be anybody's. Key and type must agree, and
 * whatever is wrong gives the general words.
 */
export function resolveSystemNotificationPresentation(
  { message_key, type }: Record<string, unknown>,
  catalog: NotificationCatalog | null,
  locale: Locale,
): { title: string; body: string } {
  const entry = asRecord(typeof message_key === 'string' && asRecord(catalog?.entries)[message_key])
  const agrees = Array.isArray(entry.types) && entry.types.includes(type)
  const { title, body } = asRecord(asRecord(agrees ? entry : catalog?.generic)[locale])
  return isText(title, 96) && isText(body, 240) ? { title, body } : GENERIC_PRESENTATION[locale]
}

const isText = (value: unknown, limit: number): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= limit

import type { Locale } from '@/lib/texts'
import { normalizeNotificationLocale } from '@/shell/normalizeNotificationLocale'
import { NOTIFICATION_PREFERENCES_CACHE } from '../ownCaches'

const NOTIFICATION_LOCALE_REQUEST = '/__kivrel/interface-locale'

/** Keeps the language of the interface for the notices to come. Caches are all the storage that a worker has. */
export async function persistSystemNotificationLocale(value: unknown): Promise<void> {
  const cache = await caches.open(NOTIFICATION_PREFERENCES_CACHE)
  await cache.put(NOTIFICATION_LOCALE_REQUEST, new Response(normalizeNotificationLocale(value)))
}

export async function readSystemNotificationLocale(): Promise<Locale> {
  try {
    const cache = await caches.open(NOTIFICATION_PREFERENCES_CACHE)
    const kept = await cache.match(NOTIFICATION_LOCALE_REQUEST)
    return normalizeNotificationLocale(await kept?.text())
  } catch {
    return 'ru'
  }
}

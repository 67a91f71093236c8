import { deleteVersionedAppCaches, RELEASE_CACHE_PREFIX } from '@/shell/recovery/versionedAppCaches'
import { NATIVE_TILES_CACHE_NAME, TILES_CACHE_NAME } from '@/map/tiles/offline/cacheNames'

/** The release of the page that has registered this worker. */
export const APP_VERSION = new URLSearchParams(location.search).get('v') ?? 'dev'

export const NOTIFICATION_PREFERENCES_CACHE = 'kivrel-notification-preferences-v1'
export const NOTIFICATION_CATALOG_CACHE = 'kivrel-notification-catalog-v1'

const KEPT = [
  RELEASE_CACHE_PREFIX + APP_VERSION,
  TILES_CACHE_NAME,
  NATIVE_TILES_CACHE_NAME,
  NOTIFICATION_PREFERENCES_CACHE,
  NOTIFICATION_CATALOG_CACHE,
]

/** Removes what earlier releases have left behind. */
export async function deleteOldCaches() {
  const names = await caches.keys()
  await Promise.all(names.filter(name => !KEPT.includes(name)).map(name => caches.delete(name)))
}

/** Removes what releases have stored of themselves. The answer is for the page that has asked. */
export const clearOwnedAppCaches = () =>
  deleteVersionedAppCaches().then(
    () => ({ type: 'CACHE_CLEARED', version: APP_VERSION }),
    () => ({ type: 'CACHE_CLEAR_FAILED', version: APP_VERSION }),
  )

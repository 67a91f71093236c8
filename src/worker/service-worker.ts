/// <reference lib="webworker" />
import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import { MODULE_RECOVERY_QUERY } from '@/shell/recovery/staleModule'
import tokens from '@/ui/tokens.css?inline'
import { persistSystemNotificationLocale } from './notifications/interfaceLocale'
import { openNotification } from './notifications/openNotification'
import { showPush } from './notifications/showPush'
import offlinePage from './offline.html?raw'
import { clearOwnedAppCaches, deleteOldCaches } from './ownCaches'
import { isMapTile } from './tiles/isMapTile'
import {
  cleanupTilesCache,
  clearTileCache,
  getCacheStats,
  prefetchTileUrls,
  serveTile,
} from './tiles/tileCache'

declare const self: ServiceWorkerGlobalScope

/** On a line that is connected but dead, browsers show nothing for minutes. */
const PAGE_MS = 20_000

self.addEventListener('install', event => event.waitUntil(self.skipWaiting()))
self.addEventListener('activate', event => event.waitUntil(takeOver()))
self.addEventListener('message', event => event.waitUntil(obey(event)))
self.addEventListener('push', event => event.waitUntil(showPush(event)))
self.addEventListener('notificationclick', event => event.waitUntil(openNotification(event)))
self.addEventListener('fetch', event => {
  const { request } = event
  // What the browser has kept under the address of a script may be the very fault. The page brings every script to the
  // device before another script imports it, so only what the page itself asks for must come anew.
  if (isSameOriginModuleRequest(request) && request.referrer.includes(MODULE_RECOVERY_QUERY)) {
    event.respondWith(fetch(request, { cache: 'reload' }))
  } else if (isAppNavigation(request)) {
    event.respondWith(withDeadline(PAGE_MS, () => fetch(request)).catch(offlineResponse))
  } else if (request.method === 'GET' && request.cache !== 'no-store' && isMapTile(request.url)) {
    event.respondWith(serveTile(event))
  }
})

const isSameOriginModuleRequest = ({ url }: Request) =>
  url.startsWith(`${location.origin}/assets/`) && url.endsWith('.js')

const isAppNavigation = ({ method, mode, url }: Request) =>
  method === 'GET' && mode === 'navigate' && url.startsWith(`${location.origin}/`)

/** It is complete in itself. Browsers add the root element, and releases refuse a worker that looks like a page. */
const OFFLINE_PAGE = offlinePage.replace('/* tokens */', () => tokens)

const offlineResponse = () =>
  new Response(OFFLINE_PAGE, {
    status: 503,
    headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' },
  })

async function takeOver() {
  await deleteOldCaches().catch(error => logger.warn('[SW] Old caches were not deleted:', error))
  await self.clients.claim()
}

/** Does what a page asks for, and answers where it waits for an answer. */
async function obey({ data, ports: [port], source }: ExtendableMessageEvent) {
  const { type, locale, tileUrls } = asRecord(data)
  switch (type) {
    case 'SKIP_WAITING':
      return self.skipWaiting()
    case 'SET_INTERFACE_LOCALE':
      return persistSystemNotificationLocale(locale)
    case 'CLEAR_CACHE':
      return (port ?? source)?.postMessage(await clearOwnedAppCaches())
    case 'PREFETCH_TILES':
      return prefetchTileUrls(tileUrls)
    case 'GET_CACHE_STATS':
      return port?.postMessage(await getCacheStats())
    case 'CLEANUP_TILE_CACHE':
      return cleanupTilesCache({ aggressive: true })
    case 'CLEAR_TILE_CACHE':
      await clearTileCache()
      return port?.postMessage({ success: true })
  }
}

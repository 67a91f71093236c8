/// <reference lib="webworker" />
import { MODULE_RECOVERY_QUERY } from '@/shell/recovery/staleModule'
import { deleteVersionedAppCaches } from '@/shell/recovery/versionedAppCaches'

declare const self: ServiceWorkerGlobalScope

const version = new URLSearchParams(location.search).get('v') ?? 'dev'

self.addEventListener('install', event => event.waitUntil(self.skipWaiting()))
self.addEventListener('activate', event => event.waitUntil(self.clients.claim()))

self.addEventListener('message', event => {
  if ((event.data as { type?: unknown } | null)?.type !== 'CLEAR_CACHE') return
  const answer = (type: string) => (event.ports[0] ?? event.source)?.postMessage({ type, version })
  event.waitUntil(
    deleteVersionedAppCaches().then(
      () => answer('CACHE_CLEARED'),
      () => answer('CACHE_CLEAR_FAILED'),
    ),
  )
})

/** Pages that recover from an old release. Most of their scripts are asked for by a script, not by the page. */
const recoveringPages = new Set<string>()

self.addEventListener('fetch', event => {
  const { request } = event
  if (request.mode === 'navigate' && request.url.includes(MODULE_RECOVERY_QUERY)) {
    recoveringPages.add(event.resultingClientId)
  }
  const isOwnScript = request.destination === 'script' && request.url.startsWith(`${location.origin}/`)
  const isRecovering = recoveringPages.has(event.clientId) || request.referrer.includes(MODULE_RECOVERY_QUERY)
  // What the browser has kept under the address of a script may be the very fault.
  if (isOwnScript && isRecovering) event.respondWith(fetch(request, { cache: 'reload' }))
})

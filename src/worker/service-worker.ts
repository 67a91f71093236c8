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

self.addEventListener('fetch', event => {
  const { request } = event
  const isOwnScript = request.url.startsWith(`${location.origin}/assets/`) && request.url.endsWith('.js')
  // What the browser has kept under the address of a script may be the very fault. The page brings every script to the
  // device before another script imports it, so only what the page itself asks for must come anew.
  if (isOwnScript && request.referrer.includes(MODULE_RECOVERY_QUERY)) {
    event.respondWith(fetch(request, { cache: 'reload' }))
  }
})

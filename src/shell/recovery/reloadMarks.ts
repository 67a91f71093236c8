import { sessionStore } from '@/lib/safeStorage'
import { clientVersion } from '@/server/clientVersion'
import { MODULE_RECOVERY_QUERY } from './staleModule'

/** A failure that comes back this soon after a reload is not mended by another one. */
const RELOAD_AGAIN_MS = 60_000
/** Each release starts without a mark. */
const KEY = `kivrel:stale-module-reload-at:${clientVersion}`
/** When this tab was reloaded last, whatever release it showed. */
const TAB_KEY = 'kivrel:reloaded-at'

/** When this release reloaded the page last; null once somebody has asked to try again. */
let reloadedAt: number | null = readAddress()

/** The storage may be closed to us, but the address has come through the reload. */
function readAddress() {
  const marker = new URLSearchParams(location.search).get(MODULE_RECOVERY_QUERY) ?? ''
  const [release, time] = marker.split(':')
  return release === clientVersion ? Number(time) || 0 : 0
}

/** What the address says while the page recovers. */
export const recoveryMarker = () => `${clientVersion}:${Date.now()}`

/** Whether the page may be reloaded now; if so, that is noted. */
export function claimStaleModuleReload(): boolean {
  const last = reloadedAt === null ? 0 : Math.max(reloadedAt, Number(sessionStore.read(KEY)) || 0)
  const now = Date.now()
  if (Math.abs(now - last) < RELOAD_AGAIN_MS) return false
  reloadedAt = now
  sessionStore.write(KEY, String(now))
  sessionStore.write(TAB_KEY, String(now))
  return true
}

/**
 * Whether a new worker may have the page reloaded; if so, that is noted. While a release spreads, two tabs may show
 * different ones, and each would bring its own worker and reload the other without end.
 */
export function claimWorkerReload(): boolean {
  const now = Date.now()
  const isRecent = Math.abs(now - Number(sessionStore.read(TAB_KEY))) < RELOAD_AGAIN_MS
  return !isRecent && sessionStore.write(TAB_KEY, String(now))
}

export function clearStaleModuleReloadMark() {
  reloadedAt = null
  sessionStore.remove(KEY)
}

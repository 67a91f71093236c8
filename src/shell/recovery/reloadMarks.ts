import { sessionStore } from '@/lib/safeStorage'
import { clientVersion } from '@/server/clientVersion'
import { MODULE_RECOVERY_QUERY } from './staleModule'

/** A failure that comes back this soon after a reload is not mended by another one. */
const RELOAD_AGAIN_MS = 60_000
const HOUR_MS = 3_600_000
/** Each release starts without a mark. */
const KEY = `kivrel:stale-module-reload-at:${clientVersion}`
/** When this tab was reloaded last, whatever release it showed, and for how long no new worker may do so again. */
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
export const createRecoveryQueryValue = () => `${clientVersion}:${Date.now()}`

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
 * different ones, and each would bring its own worker and reload the other without end. That may take hours, so each
 * further reload within an hour doubles the time until the next.
 */
export function claimWorkerReload(): boolean {
  const [last = 0, pause = RELOAD_AGAIN_MS] = (sessionStore.read(TAB_KEY) ?? '').split(' ').map(Number)
  const now = Date.now()
  const age = Math.abs(now - last)
  if (age < pause) return false
  return sessionStore.write(TAB_KEY, `${now} ${age < HOUR_MS ? 2 * pause : RELOAD_AGAIN_MS}`)
}

export function clearStaleModuleReloadMark() {
  reloadedAt = null
  sessionStore.remove(KEY)
}

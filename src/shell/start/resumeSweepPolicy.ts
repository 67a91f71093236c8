import { readTokenExpiry } from '@/server/auth/tokens'

export const RESUME_SWEEP_MIN_INTERVAL_MS = 30_000
export const RESUME_REFRESH_LEEWAY_MS = 300_000

/** Lets the first of several resumes through, and no other for half a minute. */
export function createResumeSweepGate() {
  let last: number | undefined
  return {
    tryEnter(): boolean {
      const now = Date.now()
      const passed = now - (last ?? -Infinity)
      // A clock that was set back must not keep it closed.
      if (passed >= 0 && passed < RESUME_SWEEP_MIN_INTERVAL_MS) return false
      last = now
      return true
    },
  }
}

/** Whether the token ends soon; one that doesn't say when needs a new one, too. */
export function accessTokenNeedsRefresh(token: unknown): boolean {
  if (typeof token !== 'string' || !token) return false
  const expiry = readTokenExpiry(token)
  return !expiry || expiry - Date.now() <= RESUME_REFRESH_LEEWAY_MS
}

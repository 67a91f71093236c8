import type { AuthSessionSnapshot } from '@/server/auth/session'
import type { LocationStartResult } from '@/server/featureHooks'

const RETRY_DELAYS_MS = [5000, 15_000, 30_000]

export interface TrackingConditions {
  enabled: boolean
  authToken: string | null
  /** The service has confirmed the sign-in. */
  verified: boolean
  /** The person wants to help, or may have been on the way to somebody. */
  ready: boolean
  session: AuthSessionSnapshot
}

interface Collaborators {
  readState: () => TrackingConditions
  checkAuth: () => Promise<unknown>
  startTracking: (state: TrackingConditions) => Promise<LocationStartResult>
}

/** The person or the phone has said no; asking again would only annoy. */
const isRefused = (start: LocationStartResult) =>
  start.backgroundConsentDenied === true ||
  start.backgroundPermissionDenied === true ||
  start.backgroundEnabled === false ||
  start.superseded === true

/** Takes tracking up again, and tries a little later when that could not be confirmed. */
export function createTrackingRecovery({ readState, checkAuth, startTracking }: Collaborators) {
  let isDisposed = false
  let running: Promise<void> | null = null
  let isAskedAgain = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let retries = 0

  const isPossible = ({ enabled, authToken }: TrackingConditions) =>
    !isDisposed && enabled && Boolean(authToken)

  /** Whether it has to be tried again. */
  async function attempt(): Promise<boolean> {
    let state = readState()
    if (!isPossible(state)) return false
    if (!state.verified) {
      await checkAuth().catch(() => {})
      state = readState()
      if (!isPossible(state)) return false
      if (!state.verified) return true
    }
    if (!state.ready) return false
    const start = await startTracking(state)
    return !isRefused(start) && (start.success !== true || start.localOnly === true)
  }

  function run(): Promise<void> {
    if (isDisposed) return Promise.resolve()
    if (running) {
      isAskedAgain = true
      return running
    }
    running = attempt()
      .catch(() => true)
      .then(mustRetry => {
        running = null
        if (isAskedAgain) {
          isAskedAgain = false
          return run()
        }
        if (mustRetry) scheduleRetry()
      })
    return running
  }

  function scheduleRetry() {
    const delay = RETRY_DELAYS_MS[retries++]
    if (delay && !isDisposed) timer = setTimeout(run, delay)
  }

  return {
    /** Starts the series of retries anew. */
    recover() {
      clearTimeout(timer)
      retries = 0
      return run()
    },
    dispose() {
      isDisposed = true
      clearTimeout(timer)
    },
  }
}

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
  readConditions: () => TrackingConditions
  checkAuth: () => Promise<unknown>
  startTracking: (conditions: TrackingConditions) => Promise<LocationStartResult>
}

/** The person or the phone has said no; asking again would only annoy. */
const isRefused = (result: LocationStartResult) =>
  result.backgroundConsentDenied === true ||
  result.backgroundPermissionDenied === true ||
  result.backgroundEnabled === false ||
  result.superseded === true

/** Takes tracking up again, and tries a little later when that could not be confirmed. */
export function createTrackingRecovery({ readConditions, checkAuth, startTracking }: Collaborators) {
  let isDisposed = false
  let running: Promise<void> | null = null
  let isAskedAgain = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let retries = 0

  const isPossible = ({ enabled, authToken }: TrackingConditions) =>
    !isDisposed && enabled && Boolean(authToken)

  /** Whether it has to be tried again. */
  async function attempt(): Promise<boolean> {
    let conditions = readConditions()
    if (!isPossible(conditions)) return false
    if (!conditions.verified) {
      await checkAuth().catch(() => {})
      conditions = readConditions()
      if (!isPossible(conditions)) return false
      if (!conditions.verified) return true
    }
    if (!conditions.ready) return false
    const result = await startTracking(conditions)
    return !isRefused(result) && (result.success !== true || result.localOnly === true)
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

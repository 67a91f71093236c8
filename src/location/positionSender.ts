import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { isTokenRefusal } from '@/server/api/requestErrors'
import { wsService } from '@/server/live/wsService'
import { buildLocationPayload, isFreshServerLocation, type LocationUpdate } from '@/server/locationUpdate'
import { activeRequestIntents } from './activeRequest'
import { TO_IMPROVE_MS } from './browserPosition'
import { mayKnowMore } from './locationAccess'
import { isRoughFix, type LocationFix } from './locationFix'
import { isGuessedLocation, isServerEligibleSample } from './locationUsagePolicy'
import { isServerOrTransportError, sendLocationUpdate } from './sendLocationUpdate'
import { smartGeolocation } from './smartGeolocation'

const STANDING_MS = 10_000
const MOVING_MS = 2000
const HELPING_MS = 1000
/** Until then a watched position is good enough to be sent again. */
const RECENT_MS = 30_000

interface Sending {
  /** The request that the person is driving to. */
  getRequestId: () => string | null
  /** Hears every position that goes out. */
  publish: (fix: LocationFix) => void
  hasFailed: () => void
  /** The service no longer takes positions under this sign-in. */
  isRefused: () => void
}

/** Whether the service may be told of it: measured, and not long ago. */
export const isSendable = (fix: LocationFix | null) =>
  isServerEligibleSample(fix) && isFreshServerLocation(fix) && !isGuessedLocation(fix)

/**
 * Out of a pocket a phone is kilometres off at first, and whoever waits would hear that the helper is almost there. Tells
 * whether a better place than this one is worth waiting for. Put away, a phone learns nothing new: only the time counts
 * in which it is used, and whoever isn't on the way to anybody is found by what it knows.
 */
function watchRoughPlaces() {
  let roughMs = 0
  let usedAt: number | null = null
  return (fix: LocationFix | null) => {
    const isRough = isRoughFix(fix) && mayKnowMore()
    const isPutAway = document.hidden
    const now = performance.now()
    if (!isPutAway) roughMs = isRough ? roughMs + now - (usedAt ?? now) : 0
    usedAt = isRough && !isPutAway ? now : null
    return isRough && roughMs < TO_IMPROVE_MS && (!isPutAway || activeRequestIntents.isHeld())
  }
}

/** Sends the position of a browser, as often as it is needed. The phone's own tracking does this by itself. */
export function startSendingPositions({ getRequestId, publish, hasFailed, isRefused }: Sending) {
  const ending = new AbortController()
  const { signal } = ending
  let watched: LocationFix | null = null
  /** The last time there was nothing to send. */
  let isAwaited = false
  const mayImprove = watchRoughPlaces()
  let hurry = () => {}
  const watching = smartGeolocation.subscribeRealtime(fix => {
    const isNews = isAwaited || (fix.isMoving && !watched?.isMoving)
    watched = fix
    if (isNews) hurry()
  })

  const recent = () => (Math.abs(Date.now() - Number(watched?.timestamp)) < RECENT_MS ? watched : null)

  /** One at a time: on a bad line it may take long, and whoever waits for help hears the newer ones meanwhile. */
  const post = singleFlight(async (payload: LocationUpdate) => {
    try {
      const sent = await sendLocationUpdate({ payload, shouldFallback: isServerOrTransportError })
      if (!sent.apiSuccess && !sent.wsFallbackSucceeded) hasFailed()
    } catch (error) {
      if (signal.aborted) return
      hasFailed()
      if (isTokenRefusal(error)) isRefused()
    }
  })

  async function send() {
    const fix = recent() ?? (await smartGeolocation.getLocation({ allowCoarseFallback: false }))
    if (signal.aborted) return
    isAwaited = mayImprove(fix) || !isSendable(fix)
    if (!fix || isAwaited) return
    publish(fix)
    const payload = buildLocationPayload(fix)
    void post(payload)
    const requestId = getRequestId()
    if (requestId && wsService.socket?.connected) {
      wsService.emit('helper:request_location_update', { ...payload, requestId })
    }
  }

  function interval() {
    if (getRequestId()) return HELPING_MS
    return recent()?.isMoving ? MOVING_MS : STANDING_MS
  }

  async function run() {
    while (!signal.aborted) {
      const began = performance.now()
      await send()
      const waiting = new AbortController()
      hurry = () => waiting.abort()
      await pause(Math.max(0, interval() - (performance.now() - began)), waiting.signal)
    }
  }
  void run()
  // Whoever is ready to help and puts their phone away is found by what it knows by then.
  listen(document, 'visibilitychange', () => hurry(), { signal })

  return {
    /** The next position is due at once, and the ones after it as often as they are needed now. */
    adjustPace: () => hurry(),
    end() {
      ending.abort()
      hurry()
      void watching.then(stop => stop())
    },
  }
}

import { pause } from '@/lib/pause'
import { isRefusal } from '@/server/api/requestErrors'
import { wsService } from '@/server/live/wsService'
import { buildLocationPayload, isFreshServerLocation } from '@/server/locationUpdate'
import { logger } from '@/server/logger'
import { isServerOrTransportError, sendLocationUpdate } from '@/server/sendLocationUpdate'
import type { LocationFix } from './locationFix'
import { isGuessedLocation, isServerEligibleSample } from './locationUsagePolicy'
import { smartGeolocation } from './smartGeolocation'

const STANDING_MS = 10_000
const MOVING_MS = 2000
const HELPING_MS = 1000
/** Until then a watched position is good enough to be sent again. */
const RECENT_MS = 30_000

interface Sending {
  /** The request that the person is driving to. */
  getRequestId: () => string | null
  hasSent: (fix: LocationFix) => void
  hasFailed: () => void
  /** The service no longer takes positions under this sign-in. */
  isRefused: () => void
}

const isSendable = (fix: LocationFix) =>
  isServerEligibleSample(fix) && isFreshServerLocation(fix) && !isGuessedLocation(fix)

/** Sends the position of a browser, as often as it is needed. The phone's own tracking does this by itself. */
export function startSendingPositions({ getRequestId, hasSent, hasFailed, isRefused }: Sending) {
  const ending = new AbortController()
  const { signal } = ending
  let watched: LocationFix | null = null
  let hurry = () => {}
  const watching = smartGeolocation.subscribeRealtime(fix => {
    const setsOff = fix.isMoving && !watched?.isMoving
    watched = fix
    if (setsOff) hurry()
  })

  async function send() {
    const isRecent = watched && Date.now() - Number(watched.timestamp) < RECENT_MS
    const fix = isRecent ? watched : await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (signal.aborted || !fix || !isSendable(fix)) return
    const payload = buildLocationPayload(fix)
    try {
      await sendLocationUpdate({ payload, shouldFallback: isServerOrTransportError })
      if (signal.aborted) return
      const requestId = getRequestId()
      if (requestId && wsService.socket?.connected) {
        wsService.emit('helper:request_location_update', { ...payload, requestId })
      }
      hasSent(fix)
    } catch (error) {
      if (signal.aborted) return
      hasFailed()
      logger.warn('The position could not be sent', (error as Error).message)
      if (isRefusal(error)) isRefused()
    }
  }

  function interval() {
    if (getRequestId()) return HELPING_MS
    return watched?.isMoving ? MOVING_MS : STANDING_MS
  }

  async function run() {
    while (!signal.aborted) {
      const began = Date.now()
      await send()
      const waiting = new AbortController()
      hurry = () => waiting.abort()
      await pause(Math.max(0, interval() - (Date.now() - began)), waiting.signal)
    }
  }
  void run()

  return {
    /** Something has changed that makes the next position urgent. */
    hurry: () => hurry(),
    end() {
      ending.abort()
      hurry()
      void watching.then(stop => stop())
    },
  }
}

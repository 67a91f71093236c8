import { vi } from 'vitest'
import { bearing, lengthsAlong, pointAlong, toLatLon } from '../geometry'
import type { LatLonPair } from '../route'
import { navigationService } from './navigationService'

/* For tests: a car that drives, and the ears of its driver. */

/** A voice that needs its time, like a real one. Each text with the second at which it began, "…" where it was cut. */
export function listenToVoice() {
  const heard: string[] = []
  const began = Date.now()
  let queue: SpeechSynthesisUtterance[] = []
  let timer: ReturnType<typeof setTimeout> | undefined

  function sayNext() {
    const [utterance] = queue
    if (!utterance) return
    heard.push(`${Math.round((Date.now() - began) / 1000)} ${utterance.text}`)
    timer = setTimeout(() => {
      queue.shift()
      utterance.onend?.({} as SpeechSynthesisEvent)
      sayNext()
    }, utterance.text.length * 70)
  }

  vi.stubGlobal('SpeechSynthesisUtterance', function (this: { text: string }, text: string) {
    this.text = text
  })
  vi.stubGlobal('speechSynthesis', {
    getVoices: () => [],
    get speaking() {
      return queue.length > 0
    },
    pending: false,
    speak(utterance: SpeechSynthesisUtterance) {
      queue.push(utterance)
      if (queue.length === 1) sayNext()
    },
    cancel() {
      if (queue.length) heard.push(`${heard.pop()}…`)
      clearTimeout(timer)
      queue = []
    },
  })
  return heard
}

interface Trip {
  /** In km/h. */
  speed: number
  /** Whether the device tells it. */
  isSpeedKnown?: boolean
  /** Metres from the beginning of the line. */
  from?: number
  to?: number
  /** No positions there. */
  tunnel?: [from: number, to: number]
}

/** Drives along a line, with a position each second, as the screen hands them on. */
export async function drive(
  line: readonly LatLonPair[],
  { speed, isSpeedKnown = true, from = 0, to = Infinity, tunnel = [0, 0] }: Trip,
) {
  const end = Math.min(to, lengthsAlong(line).at(-1)!)
  for (let meters = from; ; meters = Math.min(meters + speed / 3.6, end)) {
    if (meters < tunnel[0] || meters >= tunnel[1]) await arriveAt(line, meters, isSpeedKnown ? speed : null)
    await vi.advanceTimersByTimeAsync(1000)
    if (meters >= end) return
  }
}

async function arriveAt(line: readonly LatLonPair[], meters: number, speed: number | null) {
  const at = (along: number) => pointAlong(line, along)
  const place = toLatLon(at(meters))
  const heading = bearing(at(meters - 1), at(meters + 1))
  const trust = { allowRouteRefresh: true, sampleTimestamp: Date.now() }
  const speedMps = (speed ?? navigationService.getPace()) / 3.6
  const motion = { accuracyMeters: 8, speedMps, headingDegrees: heading }
  const match = navigationService.matchPositionToCurrentRoute(place, motion)
  navigationService.updateGpsSignalData(8, 'web_watch')
  const hasLeft = navigationService.checkRouteDeviation({
    ...place,
    accuracy: 8,
    speed: speed === null ? null : speedMps,
    heading,
    confidence: 90,
    source: 'web_watch',
    timestamp: Date.now(),
    routeMatchReason: match?.reason,
    routeMatchDistance: match?.distanceMeters,
    routeMatchThreshold: match?.thresholdMeters,
  })
  if (hasLeft) void navigationService.autoRecalculateRoute(place.lat, place.lon, trust)
  else navigationService.updatePosition(place.lat, place.lon, speed, heading, trust)
}

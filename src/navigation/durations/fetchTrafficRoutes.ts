import type { LatLon } from '@/lib/parseLatLon'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { countTrafficQuestion } from './trafficQuestions'
import { TrafficRoutesContract, type TrafficRoute } from './trafficRoutesContract'

const ANSWER_MS = 4000
/** A service in trouble is left alone for so long. */
const REST_MS = 5 * 60_000
let restsUntil = 0

interface TrafficOptions {
  /** How many routes besides the first. */
  alternatives?: number
  signal?: AbortSignal
}

const { hereRouting } = settings.hosts
const written = ({ lat, lon }: LatLon) => `${lat},${lon}`

async function ask(origin: LatLon, destination: LatLon, alternatives: number, signal: AbortSignal) {
  const query = new URLSearchParams({
    transportMode: 'car',
    origin: written(origin),
    destination: written(destination),
    return: 'polyline,summary,travelSummary,typicalDuration',
    departureTime: 'now',
    alternatives: `${alternatives}`,
    apiKey: settings.hereApiKey,
  })
  const response = await fetch(`${hereRouting || '/traffic'}/v8/routes?${query}`, {
    signal,
    credentials: 'omit',
  })
  countTrafficQuestion()
  if (response.ok) return TrafficRoutesContract.read(await response.json()).routes
  // What it refuses it doesn't refuse because it is in trouble.
  if (response.status >= 500 || response.status === 429) throw new Error(`Traffic: ${response.status}`)
  logger.warn('The traffic service refuses to plan a route', response.status)
  return null
}

/**
 * Asks an outside service how long the ways between two places take in today's traffic. Null when nobody can say:
 * routes then keep their usual durations. Fails only when the caller has lost interest.
 */
export async function fetchTrafficRoutes(
  origin: LatLon,
  destination: LatLon,
  { alternatives = 3, signal }: TrafficOptions = {},
): Promise<TrafficRoute[] | null> {
  if ((hereRouting && !settings.hereApiKey) || performance.now() < restsUntil) return null
  try {
    const asked = (limit: AbortSignal) => ask(origin, destination, alternatives, limit)
    return await withDeadline(ANSWER_MS, asked, undefined, signal)
  } catch (failure) {
    if (signal?.aborted) throw failure
    restsUntil = performance.now() + REST_MS
    logger.warn('The traffic on the route could not be loaded', failure)
    return null
  }
}

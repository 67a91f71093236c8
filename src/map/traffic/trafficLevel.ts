import { limit } from '@/lib/limit'
import { asRecord } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { countTrafficQuestion, hasTrafficQuestionsLeft } from '@/navigation/durations/trafficQuestions'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { isNavigating } from '@/shell/root/presence'
import type { MapBounds } from '../viewport'

/** On the way somewhere the next jam matters sooner. */
const freshMs = () => (isNavigating.value ? 8 : 15) * 60_000

const levels = new Map<string, { level: number; at: number }>()

/** How much the roads of an area outside Russia are jammed, from 0 to 10; also 0 when nobody can say. */
export async function fetchTrafficLevel({ north, south, east, west }: MapBounds): Promise<number> {
  const area = [west, south, east, north].map(edge => edge.toFixed(3)).join(',')
  const known = levels.get(area)
  if (known && Math.abs(Date.now() - known.at) < freshMs()) return known.level
  if (!hasTrafficQuestionsLeft()) return known?.level ?? 0

  try {
    const { results } = asRecord(await ask(area))
    if (!Array.isArray(results)) return 0
    const jams = results.map(({ currentFlow }) => Number(asRecord(currentFlow).jamFactor) || 0)
    const mean = jams.reduce((sum, jam) => sum + jam, 0) / (jams.length || 1)
    const level = limit(Math.round(mean), 0, 10)
    levels.set(area, { level, at: Date.now() })
    return level
  } catch (failure) {
    logger.warn('The state of the roads could not be loaded', failure)
    return 0
  }
}

async function ask(area: string): Promise<unknown> {
  const query = new URLSearchParams({
    locationReferencing: 'shape',
    in: `bbox:${area}`,
    apiKey: settings.hereApiKey,
  })
  return withDeadline(10_000, async signal => {
    const response = await fetch(`${settings.hosts.hereTraffic || '/traffic'}/v7/flow?${query}`, {
      signal,
      credentials: 'omit',
    })
    countTrafficQuestion()
    if (!response.ok) throw new Error(`Traffic: ${response.status}`)
    return response.json()
  })
}

import { shallowRef } from 'vue'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { useLatest } from '@/lib/useLatest'
import type { LatLonPair } from '@/navigation/route'
import { logger } from '@/server/logger'

interface Drawn {
  line: readonly LatLonPair[]
  to: LatLon
  /** Kilometres with one decimal, and whole minutes. */
  summary: { distance: string; duration: number }
}

/** One way at a time: the newest that was asked for. */
export function useTwoPointRoute() {
  const drawn = shallowRef<Drawn | null>(null)
  const building = useLatest()

  /** How far it is; null when nobody can say, and what was drawn before stays then. */
  async function build(from: LatLonPair, to: LatLonPair) {
    const [start, end] = [parseLatLon(...from), parseLatLon(...to)]
    if (!start || !end) return logger.warn('[Map] No route between these places', from, to)

    const run = building.start()
    try {
      // Few people need it before they drive.
      const { fetchRoutes } = await import('@/navigation/routing/fetchRoutes')
      const options = { steps: false, alternatives: false, signal: run.signal }
      const [route] = await fetchRoutes([start, end], options)
      if (!run.current || !route) return
      const { distance, duration, geometry: line } = route
      const summary = { distance: (distance / 1000).toFixed(1), duration: Math.ceil(duration / 60) }
      drawn.value = { line, to: end, summary }
      return summary
    } catch (error) {
      if (!run.current) return
      logger.warn('[Map] The route could not be drawn', error)
      return null
    }
  }
  function reset() {
    building.end()
    drawn.value = null
  }
  return { drawn, build, reset }
}

import type { TileErrorEvent, TileLayer } from 'leaflet'
import { networkStatusMonitor } from '@/shell/connectivity/networkStatusMonitor'
import { logMapDiagnostic, reportFullscreenOverlays } from './mapDiagnostics'
import { MAP_THEMES, type MapTheme } from './mapThemes'
import { tileAddress } from './tileAddress'

const PATIENCE_MS = 5000

/** The pictures that couldn't be had. The page tries no second time to do without them by itself. */
let missing: string | undefined

export const isThemeUnavailable = ({ url }: MapTheme) => url === missing

/** Has the streets shown when another map has not brought a single picture. Returns the end of the watch. */
export function showStreetsWhenTilesFail(
  layer: TileLayer,
  theme: MapTheme,
  map: HTMLElement,
  showStreets: () => void,
) {
  let loaded = 0
  let failed = 0
  layer.on('tileload', () => loaded++)
  layer.on('tileerror', ({ coords }: TileErrorEvent) => {
    failed++
    void logMapDiagnostic('tile-error', { theme: theme.id, url: tileAddress(theme.url, coords) ?? 'unknown' })
  })

  async function look() {
    if (loaded) return
    void logMapDiagnostic('tile-timeout', { theme: theme.id, tileErrorCount: failed })
    reportFullscreenOverlays('tile-timeout', map)
    if (missing || theme.url === MAP_THEMES.osm.url || !failed) return
    const { connected } = await networkStatusMonitor.getStatus()
    if (!connected || missing || !isWatched) return
    missing = theme.url
    void logMapDiagnostic('tile-fallback', { from: theme.id, to: MAP_THEMES.osm.id })
    showStreets()
  }
  let isWatched = true
  const timer = setTimeout(look, PATIENCE_MS)
  return () => {
    isWatched = false
    clearTimeout(timer)
  }
}

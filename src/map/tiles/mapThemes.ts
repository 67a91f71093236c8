import { localStore } from '@/lib/safeStorage'
import { OSM_ATTRIBUTION, OSM_TILE_URL, resolveTileHost } from '@/location/mapTilesService'
import { settings } from '@/settings'
import type { ThemeMode } from '@/shell/theme/useDarkMode'

const CHOSEN = 'tarvex_map_theme'
const NIGHT_MODE = 'tarvex_auto_night_mode'

export type MapThemeId = 'light' | 'dark' | 'darkAlt' | 'satellite' | 'osm'

export interface MapTheme {
  id: MapThemeId
  url: string
  /** Markup that names whom the pictures belong to. */
  attribution: string
  /** Whether their owner lets pictures be fetched before anybody looks at them. */
  allowPrefetch: boolean
  /** How the pictures are recoloured, in CSS. */
  filter?: string
}

const streets = { url: OSM_TILE_URL, attribution: OSM_ATTRIBUTION, allowPrefetch: false }
const imagery = resolveTileHost(settings.hosts.satelliteTiles, '/satellite')

export const MAP_THEMES: Record<MapThemeId, MapTheme> = {
  light: { id: 'light', ...streets },
  dark: { id: 'dark', ...streets, filter: 'var(--streets-at-night)' },
  darkAlt: {
    id: 'darkAlt',
    ...streets,
    filter: 'invert(0.94) hue-rotate(180deg) brightness(1.7) contrast(1.15)',
  },
  satellite: {
    id: 'satellite',
    url: `${imagery}/ArcGIS/rest/services/World_Imagery/MapServer/tile/{z}/{y}/{x}`,
    attribution: '&copy; Esri',
    allowPrefetch: false,
  },
  osm: { id: 'osm', ...streets },
}

const isMapTheme = (id: unknown): id is MapThemeId => Object.hasOwn(MAP_THEMES, String(id))

function isNight() {
  const hour = new Date().getHours()
  return localStore.read(NIGHT_MODE) !== 'false' && (hour >= 21 || hour < 6)
}

/** An application that is set to light or dark has its map so; otherwise the choice for the map holds, then the hour. */
export function resolveMapTheme(mode: ThemeMode, isDark: boolean): MapTheme {
  if (mode !== 'system') return MAP_THEMES[mode]
  const chosen = localStore.read(CHOSEN)
  if (isMapTheme(chosen)) return MAP_THEMES[chosen]
  return MAP_THEMES[isDark || isNight() ? 'dark' : 'light']
}

export const saveMapTheme = (id: MapThemeId | 'auto') => localStore.write(CHOSEN, id)

import type { StyleSpecification } from 'maplibre-gl'
import type { LatLon } from '@/lib/parseLatLon'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import type { Locale } from '@/lib/texts'
import { isSafeTileAddress } from '@/location/mapTilesService'
import { isInNavigationCoverage } from './coverage'
import { buildOwnVectorStyle, type NamedColor } from './ownVectorStyle'

/** The look that somebody has chosen for their map. */
export interface CameraTheme {
  id: string
  /** Address of its pictures. */
  url: string
  /** Markup that names whom they belong to. */
  attribution: string
}

/** The service's own vector map, or the pictures of the theme. */
export type TileMode = 'vector' | 'raster'

export const isNightTheme = ({ id }: CameraTheme) => ['night', 'dark', 'darkAlt'].includes(id)

const PICTURES_ONLY = ['satellite', 'osm']
const AGAIN_AFTER_MS = 600_000
let unavailableUntil = 0

/** No camera tries the vector map again for a while. */
export const markOwnVectorUnavailable = () => (unavailableUntil = Date.now() + AGAIN_AFTER_MS)

export const chooseNavigationTileMode = (theme: CameraTheme, place: LatLon | null): TileMode =>
  Date.now() >= unavailableUntil &&
  !PICTURES_ONLY.includes(theme.id) &&
  place &&
  isInNavigationCoverage(place)
    ? 'vector'
    : 'raster'

export function buildNavigationMapStyle(
  mode: TileMode,
  theme: CameraTheme,
  language: Locale,
  named: NamedColor,
): StyleSpecification {
  if (mode === 'vector') return buildOwnVectorStyle(isNightTheme(theme), language, named)
  if (!isSafeTileAddress(theme.url)) throw new Error('Navigation tile theme has no safe HTTPS URL')
  return {
    version: 8,
    sources: {
      'kivrel-basemap': {
        type: 'raster',
        tiles: [theme.url],
        tileSize: 256,
        maxzoom: 19,
        attribution: theme.attribution,
      },
    },
    layers: [
      {
        id: 'kivrel-basemap',
        type: 'raster',
        source: 'kivrel-basemap',
        paint: {
          'raster-fade-duration': prefersLessMotion() ? 0 : 120,
          ...(isNightTheme(theme) && {
            // Less than nothing at the bright end turns the pictures' light into dark.
            'raster-brightness-min': 0.7,
            'raster-brightness-max': 0.1,
            'raster-hue-rotate': 180,
            'raster-saturation': -0.72,
          }),
        },
      },
    ],
  }
}

import type { StyleSpecification } from 'maplibre-gl'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import type { Locale } from '@/lib/texts'
import { isSafeTileAddress } from '@/location/mapTilesService'
import { buildOwnVectorStyle, type ColorLookup } from './ownVectorStyle'
import { isNightTheme, type TileMode, type TileTheme } from './tileMode'

export function buildNavigationMapStyle(
  mode: TileMode,
  theme: TileTheme,
  language: Locale,
  named: ColorLookup,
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
            // What is bright by day gets less light than what is dark.
            'raster-brightness-min': 0.95,
            'raster-brightness-max': 0.07,
            'raster-contrast': -0.12,
            'raster-hue-rotate': 180,
            'raster-saturation': -0.2,
          }),
        },
      },
    ],
  }
}

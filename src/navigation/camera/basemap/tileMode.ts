import type { LatLon } from '@/lib/parseLatLon'
import { isInNavigationCoverage } from './coverage'

/** The look that somebody has chosen for their map. */
export interface TileTheme {
  id: string
  /** Address of its pictures. */
  url: string
  /** Markup that names whom they belong to. */
  attribution: string
}

/** The service's own vector map, or the pictures of the theme. */
export type TileMode = 'vector' | 'raster'

export const isNightTheme = ({ id }: TileTheme) => ['dark', 'darkAlt'].includes(id)

const PICTURES_ONLY = ['satellite', 'osm']
const AGAIN_AFTER_MS = 600_000
let unavailableUntil = 0

/** No camera tries the vector map again for a while. */
export const markOwnVectorUnavailable = () => (unavailableUntil = Date.now() + AGAIN_AFTER_MS)

export const chooseNavigationTileMode = (theme: TileTheme, place: LatLon | null): TileMode =>
  Date.now() >= unavailableUntil &&
  !PICTURES_ONLY.includes(theme.id) &&
  place &&
  isInNavigationCoverage(place)
    ? 'vector'
    : 'raster'

import { layers, namedFlavor, type Flavor } from '@protomaps/basemaps'
import type { LayerSpecification, StyleSpecification } from 'maplibre-gl'
import { parseUrl } from '@/lib/parseUrl'
import type { Locale } from '@/lib/texts'
import { getApiOrigin } from '@/server/apiAddress'
import { settings } from '@/settings'
import type { MapColor } from '../layers'
import { COVERAGE_BOUNDS } from './coverage'

/** The colour behind a named value of the look, as it is where the map stands. */
export type ColorLookup = (name: MapColor) => string

export const OWN_VECTOR_SOURCE_ID = 'kivrel-vector'

const CREDITS = [
  '<a href="https://github.com/protomaps/basemaps" target="_blank" rel="noopener">Protomaps</a>',
  `&copy; <a href="${settings.hosts.openStreetMap}/copyright" target="_blank" rel="noopener">OpenStreetMap</a>`,
]

/** Where tiles, letters and signs of the vector map come from. */
export function resolveMapAssetOrigin(given = settings.mapAssetOrigin): string {
  const url = parseUrl(given)
  const isOnThisMachine = url?.protocol === 'http:' && ['localhost', '127.0.0.1'].includes(url.hostname)
  return url?.protocol === 'https:' || isOnThisMachine ? url!.origin : getApiOrigin()
}

type Colors<Name extends string = string> = Record<Name, (keyof Flavor)[]>

/** The ground is that of every map here, by its named values, and keeps back. */
const GROUND: Colors<MapColor> = {
  '--map-land': [
    'background',
    'earth',
    'industrial',
    'aerodrome',
    'hospital',
    'school',
    'military',
    'pedestrian',
    'glacier',
    'sand',
    'beach',
  ],
  '--map-water': ['water'],
  '--map-building': ['buildings'],
  '--map-park': ['park_a', 'park_b', 'wood_a', 'wood_b', 'scrub_a', 'scrub_b', 'zoo'],
}
const CASINGS = [
  'minor_service_casing',
  'minor_casing',
  'link_casing',
  'major_casing_early',
  'major_casing_late',
  'highway_casing_early',
  'highway_casing_late',
] as const

const BY_DAY: Colors = {
  '#c9d3e0': [...CASINGS],
  '#52607a': ['roads_label_minor', 'address_label', 'subplace_label'],
  '#334155': ['roads_label_major', 'city_label'],
}
/** Streets are lighter the more they matter. */
const AT_NIGHT: Colors = {
  '#2c313b': ['runway', 'pier'],
  '#3a414e': ['other', 'minor_service', 'bridges_other'],
  '#434b59': ['minor_b'],
  '#4d5566': ['minor_a', 'bridges_minor'],
  '#5e687b': ['link', 'bridges_link'],
  '#6c768a': ['major', 'bridges_major'],
  '#8b93a3': ['highway', 'bridges_highway', 'address_label'],
  '#13161c': [...CASINGS, 'roads_label_minor_halo', 'roads_label_major_halo'],
  '#2e343f': ['tunnel_other'],
  '#363d49': ['tunnel_minor'],
  '#424a58': ['tunnel_link'],
  '#4b5363': ['tunnel_major'],
  '#5d6575': ['tunnel_highway'],
  '#aab2c0': ['roads_label_minor'],
  '#d0d5de': ['roads_label_major', 'city_label'],
  '#98a1b0': ['subplace_label'],
}

function paint<Name extends string>(
  colors: Colors<Name>,
  named: (name: Name) => string = color => color,
): Partial<Flavor> {
  const entries = Object.entries(colors) as [Name, (keyof Flavor)[]][]
  return Object.fromEntries(entries.flatMap(([color, fields]) => fields.map(field => [field, named(color)])))
}

/** Names of streets are read in passing: sizes at zoom 13, 16 and 18. */
const ROAD_LABEL_SIZES: Record<string, [number, number, number]> = {
  roads_labels_minor: [12, 13.5, 15],
  roads_labels_major: [13, 14.5, 16],
}

/** What helps to find one's way. Everything else is named only from near. */
const NAVIGATION_POI_KINDS = [
  'aerodrome',
  'station',
  'ferry_terminal',
  'stadium',
  'university',
  'park',
  'zoo',
  'attraction',
  'museum',
  'theatre',
  'townhall',
]

function suitDrivers(layer: LayerSpecification): LayerSpecification {
  if (layer.type !== 'symbol') return layer
  const sizes = ROAD_LABEL_SIZES[layer.id]
  if (sizes) {
    const [far, near, nearest] = sizes
    const size = ['interpolate', ['linear'], ['zoom'], 13, far, 16, near, 18, nearest]
    return {
      ...layer,
      layout: {
        ...layer.layout,
        'text-size': size as never,
        // Also on a tilted map their letters stand upright.
        'text-pitch-alignment': 'viewport',
        // Beside the street, where the route leaves room for them.
        'text-offset': [0, 1.5],
      },
      paint: { ...layer.paint, 'text-halo-width': 2 },
    }
  }
  if (layer.id !== 'pois') return layer
  const isNamed = ['any', ['in', ['get', 'kind'], ['literal', NAVIGATION_POI_KINDS]], ['>=', ['zoom'], 18]]
  return { ...layer, filter: ['all', layer.filter, isNamed] as never }
}

/** The service's own map, by day or by night. */
export function buildOwnVectorStyle(
  isNight: boolean,
  language: Locale,
  named: ColorLookup,
): StyleSpecification {
  const look = isNight ? 'dark' : 'light'
  const palette = {
    ...namedFlavor(look),
    ...paint(GROUND, named),
    ...paint(isNight ? AT_NIGHT : BY_DAY),
  }
  const origin = resolveMapAssetOrigin()
  return {
    version: 8,
    glyphs: `${origin}/map-assets/fonts/{fontstack}/{range}.pbf`,
    sprite: `${origin}/map-assets/sprites/v4/${look}`,
    sources: {
      [OWN_VECTOR_SOURCE_ID]: {
        type: 'vector',
        tiles: [`${origin}/tiles/nw-russia/{z}/{x}/{y}.mvt`],
        minzoom: 0,
        maxzoom: 15,
        bounds: COVERAGE_BOUNDS,
        attribution: CREDITS.join(' '),
      },
    },
    layers: layers(OWN_VECTOR_SOURCE_ID, palette, { lang: language }).map(suitDrivers),
  }
}

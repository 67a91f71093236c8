import type {
  FillLayerSpecification,
  GeoJSONSource,
  LayerSpecification,
  LineLayerSpecification,
  Map,
} from 'maplibre-gl'

/** Its own colours stay plain ones in every theme. The others may become the system's, which the map can't read. */
export type MapColor = `--map-${string}`

/** A named value of the look, as it is on the map: by day or by night. */
export const readCssColor = (container: HTMLElement, name: MapColor) =>
  getComputedStyle(container).getPropertyValue(name).trim()

type LayerLook =
  Pick<LineLayerSpecification, 'type' | 'layout' | 'paint'> | Pick<FillLayerSpecification, 'type' | 'paint'>

/** Adds layers below the names of streets and places, and returns what draws a shape on them. */
export function addGroundLayers(map: Map, id: string, layers: ({ part: string } & LayerLook)[]) {
  const empty = { type: 'FeatureCollection', features: [] } satisfies GeoJSON.GeoJSON
  map.addSource(id, { type: 'geojson', data: empty })
  const names = map.getStyle().layers.find(({ type }) => type === 'symbol')?.id
  for (const { part, ...look } of layers) {
    map.addLayer({ id: `${id}-${part}`, source: id, ...look } as LayerSpecification, names)
  }
  const source = map.getSource<GeoJSONSource>(id)!
  let isDrawn = false
  return (shape: GeoJSON.Geometry | null) => {
    // Also an empty one would cost a new picture of the map.
    if (shape || isDrawn) source.setData(shape ?? empty)
    isDrawn = Boolean(shape)
  }
}

import { tileLayer } from 'leaflet'
import { defineComponent, onBeforeUnmount } from 'vue'
import { OSM_ATTRIBUTION, OSM_TILE_URL } from '@/location/mapTilesService'
import { useMapStage } from '../mapStage'

/** The streets. */
export const BaseTiles = defineComponent(() => {
  const tiles = tileLayer(OSM_TILE_URL, {
    attribution: OSM_ATTRIBUTION,
    maxZoom: 19,
    crossOrigin: 'anonymous',
  })
  useMapStage().attach(tiles)
  onBeforeUnmount(() => tiles.remove())
  return () => null
})

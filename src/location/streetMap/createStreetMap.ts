import { control, map as createMap, tileLayer, type MapOptions } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { defineTexts } from '@/lib/texts'
import '@/lib/tremblingFingers'
import { OSM_ATTRIBUTION, OSM_TILE_URL } from '../mapTilesService'
import './streetMap.css'

const t = defineTexts('streetMap', {
  zoomIn: ['Приблизить', 'Zoom in'],
  zoomOut: ['Отдалить', 'Zoom out'],
})

const MOSCOW = { lat: 55.751244, lng: 37.618423 }
const COUNTRY_ZOOM = 5

/** The streets, by day or by night, for maps that are simpler than the drivers' own. Whoever makes it removes it. */
export function createStreetMap(element: HTMLElement, options?: MapOptions) {
  element.classList.add('street-map')
  // The library focuses it with each press; a page that scrolled there would take the press from what is under it.
  element.focus = () => HTMLElement.prototype.focus.call(element, { preventScroll: true })
  const map = createMap(element, { ...options, zoomControl: false, attributionControl: false }).setView(
    MOSCOW,
    COUNTRY_ZOOM,
  )
  control.zoom({ zoomInTitle: t('zoomIn'), zoomOutTitle: t('zoomOut') }).addTo(map)
  control.attribution({ prefix: false }).addTo(map)
  tileLayer(OSM_TILE_URL, {
    attribution: OSM_ATTRIBUTION,
    maxZoom: 19,
    crossOrigin: 'anonymous',
    keepBuffer: 2,
  }).addTo(map)
  return map
}

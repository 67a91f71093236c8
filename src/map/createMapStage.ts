import { map as createMap, type Layer } from 'leaflet'
import { reactive, ref, shallowRef } from 'vue'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import '@/lib/tremblingFingers'
import { wsService } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import { settings } from '@/settings'
import { centerForCard } from './centerForCard'
import { MAP_PANES, type MapStage } from './mapStage'
import { readSavedView, saveView } from './savedView'
import { boundsOf, describeViewport } from './viewport'

const START_ZOOM = 12
const [FARTHEST, NEAREST] = [2, 19]
const VIEW_SETTLES_MS = 180

/** Makes the map of a part of the page, and what its layers know of it. */
export function createMapStage(
  element: HTMLElement,
  known: Pick<MapStage, 'signedIn' | 'showHelpers'>,
): MapStage {
  const followed = ref<string | null>(null)
  const saved = readSavedView()
  let isChosen = Boolean(saved)
  let isFlying = false
  /** Goes on to where whoever is followed has gone during a flight. */
  let catchUp: (() => void) | undefined
  let settling: ReturnType<typeof setTimeout>

  const map = createMap(element, {
    center: saved?.center ?? [settings.mapStart.lat, settings.mapStart.lon],
    zoom: saved?.zoom ?? START_ZOOM,
    minZoom: 0,
    maxZoom: NEAREST,
    zoomControl: false,
    // Whoever shows it watches its size, which changes without the window, too.
    trackResize: false,
    worldCopyJump: true,
    // Thousands of points are one picture.
    preferCanvas: true,
  })
  map.attributionControl.setPrefix(false)
  // Each marker has a height of its own, so that the chosen one stands above those of all panes.
  for (const name of MAP_PANES) map.createPane(name, map.getPane('markerPane')).style.zIndex = 'auto'

  map.on('movestart', () => (isChosen = true))
  map.on('moveend', () => {
    isFlying = false
    if (followed.value) catchUp?.()
    catchUp = undefined
    if (isChosen) saveView(map)
    clearTimeout(settling)
    settling = setTimeout(tellView, VIEW_SETTLES_MS)
  })
  map.on('dragstart', () => (followed.value = null))

  function tellView() {
    clearTimeout(settling)
    const viewport = describeViewport(boundsOf(map))
    if (viewport) wsService.emit('map:join', viewport)
  }
  function keepInSight(place: LatLon, { ms = 300, hasCard = false } = {}) {
    catchUp = isFlying ? () => keepInSight(place, { hasCard }) : undefined
    if (isFlying) return
    isChosen = true
    const { lat, lon } = hasCard ? centerForCard(map, place) : place
    // Unless it is told to animate, the map jumps to what is far away.
    const animate = prefersLessMotion() ? false : undefined
    map.panTo([lat, lon], { animate, duration: ms / 1000, easeLinearity: 1, noMoveStart: true })
  }
  function leaveView() {
    clearTimeout(settling)
    wsService.emit('map:leave')
  }

  return {
    map,
    attach(layer: Layer) {
      try {
        layer.addTo(map)
        return true
      } catch (error) {
        logger.warn('[Map] Слой не добавлен на карту:', error)
        return false
      }
    },
    ...known,
    followed,
    ownPlace: ref(null),
    ownFix: shallowRef(null),
    isHeld: ref(false),
    guided: shallowRef(null),
    isCovered: ref(false),
    roadMarkers: shallowRef([]),
    helpers: shallowRef([]),
    hiddenHelpers: reactive(new Set<string>()),
    flyTo({ lat, lon }: LatLon, zoom = 15, seconds = 0.8) {
      followed.value = null
      catchUp = undefined
      // Not before: the end of a pan that is under way comes first.
      map.once('movestart', () => (isFlying = true))
      // It may come from an address that anybody has written.
      const limited = limit(zoom, FARTHEST, NEAREST)
      map.flyTo([lat, lon], limited, { duration: seconds, animate: !prefersLessMotion() })
    },
    isFlying: () => isFlying,
    keepInSight,
    isViewChosen: () => isChosen,
    tellView,
    leaveView,
  }
}

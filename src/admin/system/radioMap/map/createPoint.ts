import { divIcon, marker as createMarker, type Map, type MarkerOptions } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'
import { translate2dMixin } from './translate2dMixin'

interface Point {
  /** Its class, what it is called, and perhaps a sign. Drawn anew by `setIcon`, it stays the same button. */
  draw(face: HTMLElement): void
  /** What it tells when somebody points at it: what it is, and lines of whatever else there is to say. */
  words(): string[]
  press(): void
}

/** A point of the map that can be pressed: the library's own have no names, and none of them hears the keyboard. */
export function createPoint(map: Map, { lat, lon }: LatLon, point: Point, options?: MarkerOptions) {
  function createFace() {
    const face = document.createElement('button')
    face.type = 'button'
    face.addEventListener('click', ({ detail }) => {
      // A drag ends with a click, too; a key that is pressed after it has no count of clicks.
      if (!detail || !map.dragging.moved?.()) point.press()
    })
    // Only now: made beforehand, the tooltips of thousands would keep people waiting.
    let isReady = false
    function tell() {
      if (isReady) return
      isReady = true
      const words = () => buildMarkerTooltip(point.words())
      marker.unbindTooltip().bindTooltip(words, { className: 'point-words', direction: 'top' }).openTooltip()
    }
    face.addEventListener('pointerenter', tell)
    face.addEventListener('focus', tell)
    return face
  }
  const icon = Object.assign(divIcon(), {
    createIcon(before?: HTMLElement) {
      const face = before ?? createFace()
      point.draw(face)
      return face
    },
  })
  const marker = createMarker([lat, lon], { ...options, icon, keyboard: false })
  return Object.assign(marker, translate2dMixin)
}

/** Only texts: what people call themselves, or their network, must never become markup. */
function buildMarkerTooltip([name = '', ...lines]: string[]) {
  const words = document.createElement('div')
  const title = document.createElement('strong')
  title.textContent = name
  words.append(
    title,
    ...lines.map(line => Object.assign(document.createElement('div'), { textContent: line })),
  )
  return words
}

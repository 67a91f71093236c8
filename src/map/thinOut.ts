import type { Map } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'

/** More markers than this can't be told apart on a phone, and slow it down. */
const MOST_MARKERS = 100
/** About as much as a marker covers. */
const [WIDTH, HEIGHT] = [96, 44]

export interface PlacedEntry {
  id: string
  place: LatLon
}

/**
 * Which of many markers are drawn in full: all that are in view, or, where they would cover each other, the first of each
 * heap. The others become points, and come forth as the map comes nearer. `keep` is drawn wherever it is.
 */
export function thinOut<Entry extends PlacedEntry>(
  entries: readonly Entry[],
  map: Map,
  keep?: string | null,
) {
  const view = map.getBounds().pad(0.5)
  const inView = entries.filter(({ id, place }) => id === keep || view.contains([place.lat, place.lon]))
  if (inView.length <= MOST_MARKERS) return { full: inView, points: [] }

  const taken = new Set<string>()
  const full: Entry[] = []
  const points: Entry[] = []
  const isFree = ({ place }: Entry) => {
    const { x, y } = map.project([place.lat, place.lon])
    const cell = `${Math.floor(x / WIDTH)}/${Math.floor(y / HEIGHT)}`
    return !taken.has(cell) && Boolean(taken.add(cell))
  }
  for (const entry of inView) {
    const isDrawn = entry.id === keep || (full.length < MOST_MARKERS && isFree(entry))
    ;(isDrawn ? full : points).push(entry)
  }
  return { full, points }
}

/** Less than so many pixels apart, nothing can be seen or pressed of the marker behind. */
const HIDDEN = 10

/** Which of some markers stand behind another one at the same place: the first is in front, or `chosen`. */
export function findCovered(entries: readonly PlacedEntry[], map: Map, chosen?: string | null) {
  const marks = entries.map(({ id, place }) => ({ id, at: map.project([place.lat, place.lon]) }))
  const front = marks.filter(({ id }) => id === chosen)
  const covered = new Set<string>()
  for (const { id, at } of marks) {
    if (id === chosen) continue
    if (front.some(other => Math.hypot(other.at.x - at.x, other.at.y - at.y) < HIDDEN)) covered.add(id)
    else front.push({ id, at })
  }
  return covered
}

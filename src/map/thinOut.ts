import type { Map } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'

/** More markers than this slow a phone down. */
const MOST_MARKERS = 100
/** Less than so many pixels apart, one marker hides what another one says. */
const [WIDTH, HEIGHT] = [32, 40]

export interface Marked {
  id: string
  place: LatLon
}

/**
 * Which of many markers are drawn: all that are in view. Where they would hide each other, the first of each heap says
 * what it is, and the others are `covered`; if there are too many, these become points, and come forth as the map comes
 * nearer. `keep` is drawn in full wherever it is, and those beside it make way.
 */
export function thinOut<Entry extends Marked>(
  entries: readonly Entry[],
  map: Map,
  keep?: string | null,
  width = WIDTH,
) {
  const view = map.getBounds().pad(0.5)
  const inView = entries.filter(({ id, place }) => id === keep || view.contains([place.lat, place.lon]))

  const marks = inView.map(({ id, place }) => ({ id, at: map.project([place.lat, place.lon]) }))
  const kept = marks.find(({ id }) => id === keep)
  const taken: typeof marks = []
  const covered = new Set<string>()
  for (const mark of marks) {
    const isCovered = ({ at }: typeof mark) =>
      Math.abs(at.x - mark.at.x) < width && Math.abs(at.y - mark.at.y) < HEIGHT
    const isFree = taken.length < MOST_MARKERS && !taken.some(isCovered)
    if (isFree) taken.push(mark)
    if (mark !== kept && (!isFree || (kept && isCovered(kept)))) covered.add(mark.id)
  }
  if (inView.length <= MOST_MARKERS) return { full: inView, covered, points: [] }
  return {
    full: inView.filter(({ id }) => !covered.has(id)),
    covered: new Set<string>(),
    points: inView.filter(({ id }) => covered.has(id)),
  }
}

import type { Map } from 'maplibre-gl'
import { onScopeDispose } from 'vue'

const GESTURES = ['drag', 'rotate', 'pitch', 'zoom'] as const
const PAUSE_MS = 160

/** Tells when somebody begins to move the map by hand, and when they have come to an end. */
export function useGestures(map: Map, begin: () => void, end: () => void) {
  let pause: ReturnType<typeof setTimeout>
  onScopeDispose(() => clearTimeout(pause))
  function endSoon() {
    clearTimeout(pause)
    pause = setTimeout(end, PAUSE_MS)
  }
  for (const gesture of GESTURES) {
    // The camera's own moves have none.
    map.on(`${gesture}start`, ({ originalEvent }) => originalEvent && begin())
    map.on(`${gesture}end`, ({ originalEvent }) => originalEvent && endSoon())
  }
  // And neither has the zoom of a mouse wheel.
  map.on('wheel', () => {
    begin()
    map.once('zoomend', endSoon)
  })
}

import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { swallowClick } from '@/lib/swallowClick'

const HOLD_MS = 600
/** A finger trembles. */
const TREMBLE = 10

/**
 * Tells where the ground of an area was pressed long, or with the other button of a mouse, or where the keyboard asks
 * for a menu. One press tells it once, whichever of these the device makes of it, and nothing else once it is taken.
 */
export function onLongPress(area: HTMLElement, take: (at: MouseEvent) => boolean) {
  let held: PointerEvent | null = null
  let timer: ReturnType<typeof setTimeout>

  function letGo() {
    clearTimeout(timer)
    held = null
  }
  function recognise(at: MouseEvent) {
    if (take(at) && held) swallowClick()
    letGo()
  }

  listen(area, 'pointerdown', event => {
    letGo()
    if (!event.isPrimary || event.button !== 0 || !isGround(event)) return
    held = event
    timer = setTimeout(recognise, HOLD_MS, event)
  })
  listen(area, 'pointermove', event => {
    if (!held) return
    const way = Math.max(Math.abs(event.clientX - held.clientX), Math.abs(event.clientY - held.clientY))
    if (way > (event.pointerType === 'mouse' ? 0 : TREMBLE)) letGo()
  })
  listen(area, 'pointerup', letGo)
  listen(area, 'pointercancel', letGo)
  listen(area, 'contextmenu', event => {
    if (!isGround(event)) return
    event.preventDefault()
    recognise(event)
  })
  onScopeDispose(letGo)
}

/** Not something that stands on it. */
const isGround = ({ target }: Event) => !(target as Element).closest('button, a, .leaflet-popup')

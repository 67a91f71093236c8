import { ref, shallowRef } from 'vue'
import { swallowClick } from '@/lib/swallowClick'

interface Place {
  x: number
  y: number
}

/** Further than a finger trembles. */
const DRAG_FROM = 5
const CORNER_REACH = 50
const MARGIN = 16
/** Below the name of who is talking. */
const TOP = 80
/** Two presses within this time are one double press. */
const DOUBLE_PRESS = 500

interface Size {
  width: number
  height: number
}

/** Where the small picture comes to rest: in a corner that is near, else where it was let go. */
export function snapPipToCorner(place: Place, pip: Size, room: Size): Place {
  const distanceTo = ({ x, y }: Place) => Math.hypot(x - place.x, y - place.y)
  const corner = {
    x: place.x + pip.width / 2 < room.width / 2 ? MARGIN : room.width - pip.width - MARGIN,
    y: place.y + pip.height / 2 < (TOP + room.height) / 2 ? TOP : room.height - pip.height - MARGIN,
  }
  return distanceTo(corner) < CORNER_REACH ? corner : place
}

/** The small picture follows the finger, and a double press swaps it with the large one. The styles keep it in sight. */
export function useSmallPicture(swapCallVideos: () => void) {
  const pipPosition = shallowRef<Place | null>(null)
  const pipDragging = ref(false)
  let press: { from: Place; grip: Place } | null = null
  let lastPress = -Infinity

  function handlePipPointerDown({ currentTarget, pointerId, button, clientX: x, clientY: y }: PointerEvent) {
    if (button) return
    const pip = currentTarget as HTMLElement
    pip.setPointerCapture(pointerId)
    press = { from: { x, y }, grip: { x: x - pip.offsetLeft, y: y - pip.offsetTop } }
  }

  function movePipDrag({ clientX: x, clientY: y }: PointerEvent) {
    if (!press) return
    const { from, grip } = press
    pipDragging.value ||= Math.max(Math.abs(x - from.x), Math.abs(y - from.y)) > DRAG_FROM
    if (pipDragging.value) pipPosition.value = { x: x - grip.x, y: y - grip.y }
  }

  function endPipDrag({ currentTarget }: PointerEvent) {
    press = null
    if (!pipDragging.value) return
    pipDragging.value = false
    lastPress = -Infinity
    swallowClick()
    const {
      offsetLeft: x,
      offsetTop: y,
      offsetWidth: width,
      offsetHeight: height,
      offsetParent,
    } = currentTarget as HTMLElement
    const room = { width: offsetParent!.clientWidth, height: offsetParent!.clientHeight }
    pipPosition.value = snapPipToCorner({ x, y }, { width, height }, room)
  }

  function click({ detail, timeStamp }: MouseEvent) {
    // A key that presses it has no count of clicks.
    const isMeant = !detail || timeStamp - lastPress < DOUBLE_PRESS
    lastPress = isMeant ? -Infinity : timeStamp
    if (isMeant) swapCallVideos()
  }

  return {
    pipPosition,
    pipDragging,
    pipListeners: {
      pointerdown: handlePipPointerDown,
      pointermove: movePipDrag,
      pointerup: endPipDrag,
      pointercancel: endPipDrag,
      click,
    },
  }
}

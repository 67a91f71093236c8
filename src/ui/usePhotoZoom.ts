import { computed, ref, shallowRef, type Ref } from 'vue'

const LARGEST = 5
const STEP = 0.5
const DOUBLE_PRESS = 2.5

interface Point {
  x: number
  y: number
}

const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value))

/**
 * Zooms and moves a photo in its frame with fingers, mouse and wheel. The element of the photo must be as large as the
 * photo is shown: its edges are kept from leaving the frame.
 */
export function usePhotoZoom(
  frame: Readonly<Ref<HTMLElement | null | undefined>>,
  photo: Readonly<Ref<HTMLElement | null | undefined>>,
) {
  const scale = ref(1)
  const offset = shallowRef<Point>({ x: 0, y: 0 })
  const isHeld = ref(false)
  const fingers = new Map<number, Point>()
  /** Where the fingers and the photo were when the number of fingers changed last. */
  let start: (Point & { spread: number; scale: number; offset: Point }) | undefined

  const canGrow = computed(() => scale.value < LARGEST)
  const canShrink = computed(() => scale.value > 1)

  function moveTo({ x, y }: Point) {
    if (!frame.value || !photo.value) return
    const { clientWidth, clientHeight } = frame.value
    const { offsetWidth, offsetHeight } = photo.value
    const keepIn = (value: number, shown: number, room: number) => {
      const most = Math.max(0, (Math.min(shown, room) * scale.value - room) / 2)
      return between(-most, value, most)
    }
    offset.value = { x: keepIn(x, offsetWidth, clientWidth), y: keepIn(y, offsetHeight, clientHeight) }
  }
  const moveBy = (x: number, y: number) => moveTo({ x: offset.value.x + x, y: offset.value.y + y })

  function zoomTo(size: number) {
    scale.value = between(1, size, LARGEST)
    moveTo(offset.value)
  }
  const grow = () => zoomTo(scale.value + STEP)
  const shrink = () => zoomTo(scale.value - STEP)

  function reset() {
    fingers.clear()
    begin()
    scale.value = 1
    offset.value = { x: 0, y: 0 }
  }

  /** The middle between the first two fingers, and how far they are apart. */
  function grip() {
    const [one, other = one] = [...fingers.values()] as [Point, Point?]
    return {
      x: (one.x + other.x) / 2,
      y: (one.y + other.y) / 2,
      spread: Math.hypot(one.x - other.x, one.y - other.y),
    }
  }
  function begin() {
    isHeld.value = fingers.size > 0
    start = isHeld.value ? { ...grip(), scale: scale.value, offset: offset.value } : undefined
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      // The buttons over the photo want their press for themselves.
      if (event.button !== 0 || (event.target as Element).closest('button')) return
      event.preventDefault()
      frame.value?.setPointerCapture(event.pointerId)
      fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
      begin()
    },
    pointermove(event: PointerEvent) {
      if (!start || !fingers.has(event.pointerId)) return
      event.preventDefault()
      fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
      const { x, y, spread } = grip()
      if (start.spread > 0) scale.value = between(1, (start.scale * spread) / start.spread, LARGEST)
      moveTo({ x: start.offset.x + x - start.x, y: start.offset.y + y - start.y })
    },
    pointerup: release,
    pointercancel: release,
    wheel(event: WheelEvent) {
      event.preventDefault()
      if (event.deltaY < 0) grow()
      else shrink()
    },
    dblclick(event: MouseEvent) {
      if ((event.target as Element).closest('button')) return
      if (canShrink.value) reset()
      else zoomTo(DOUBLE_PRESS)
    },
  }
  function release(event: PointerEvent) {
    if (fingers.delete(event.pointerId)) begin()
  }

  const style = computed(() => ({
    transform: `translate(${offset.value.x}px, ${offset.value.y}px) scale(${scale.value})`,
    transition: isHeld.value ? 'none' : undefined,
  }))
  return { scale, canGrow, canShrink, style, listeners, grow, shrink, reset, moveBy }
}

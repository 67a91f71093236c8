import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { limit } from '@/lib/limit'
import { listen } from '@/lib/listen'

const LARGEST = 5
const STEP = 0.5
const DOUBLE_PRESS = 2.5
/** Pixels that a mouse wheel moves at least with each notch, and a touchpad for each step. */
const NOTCH = 50
const STROKE = 100
/** How far a finger moves while it presses. */
const TREMBLE = 6

interface Point {
  x: number
  y: number
}

/**
 * Zooms and moves a photo in its frame with fingers, mouse and wheel. The element of the photo must be as large as the
 * photo is shown: its edges are kept from leaving the frame. The frame can take the focus (`tabindex="-1"`). Without a
 * photo there is nothing to zoom.
 */
export function usePhotoZoom(
  frame: Readonly<Ref<HTMLElement | null | undefined>>,
  photo: Readonly<Ref<HTMLElement | null | undefined>>,
  /** Answers a press on the frame beside the photo. */
  pressBeside = () => {},
) {
  const scale = ref(1)
  const offset = shallowRef<Point>({ x: 0, y: 0 })
  const isHeld = ref(false)
  const fingers = new Map<number, Point>()
  /** Where the fingers and the photo were when the number of fingers changed last. */
  let start: (Point & { spread: number; scale: number; offset: Point }) | undefined

  /** Where the only finger went down beside the photo, until it moves away. */
  let beside: Point | undefined

  const canGrow = computed(() => Boolean(photo.value) && scale.value < LARGEST)
  const canShrink = computed(() => scale.value > 1)

  function moveTo({ x, y }: Point) {
    if (!frame.value || !photo.value) return
    const { clientWidth, clientHeight } = frame.value
    const { offsetWidth, offsetHeight } = photo.value
    const keepIn = (value: number, shown: number, room: number) => {
      const most = Math.max(0, (Math.min(shown, room) * scale.value - room) / 2)
      return limit(value, -most, most)
    }
    offset.value = { x: keepIn(x, offsetWidth, clientWidth), y: keepIn(y, offsetHeight, clientHeight) }
  }
  const moveBy = (x: number, y: number) => moveTo({ x: offset.value.x + x, y: offset.value.y + y })

  function zoomTo(size: number) {
    if (!photo.value) return
    scale.value = limit(size, 1, LARGEST)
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

  let stroke = 0
  function wheel(event: WheelEvent) {
    event.preventDefault()
    const { deltaY, deltaMode, ctrlKey } = event
    if (deltaMode !== WheelEvent.DOM_DELTA_PIXEL || Math.abs(deltaY) >= NOTCH)
      stroke = Math.sign(deltaY) * STROKE
    // Two fingers that part on a touchpad arrive as a wheel with Ctrl.
    else if (ctrlKey) zoomTo(scale.value * Math.exp(-deltaY / 100))
    else stroke += deltaY
    if (Math.abs(stroke) < STROKE) return
    zoomTo(scale.value - Math.sign(stroke) * STEP)
    stroke = 0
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
      const { button, target, clientX: x, clientY: y } = event
      beside = target === frame.value && !fingers.size ? { x, y } : undefined
      // The buttons over the photo want their press for themselves.
      if (button !== 0 || (target as Element).closest('button')) return
      event.preventDefault()
      frame.value?.setPointerCapture(event.pointerId)
      fingers.set(event.pointerId, { x, y })
      begin()
    },
    pointermove(event: PointerEvent) {
      if (!start || !fingers.has(event.pointerId)) return
      event.preventDefault()
      fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
      const { x, y, spread } = grip()
      if (beside && Math.hypot(x - beside.x, y - beside.y) > TREMBLE) beside = undefined
      if (start.spread > 0 && photo.value)
        scale.value = limit((start.scale * spread) / start.spread, 1, LARGEST)
      moveTo({ x: start.offset.x + x - start.x, y: start.offset.y + y - start.y })
    },
    pointerup: release,
    pointercancel(event: PointerEvent) {
      beside = undefined
      release(event)
    },
    click() {
      if (beside) pressBeside()
      beside = undefined
    },
    wheel,
    dblclick(event: MouseEvent) {
      if ((event.target as Element).closest('button')) return
      if (canShrink.value) reset()
      else zoomTo(DOUBLE_PRESS)
    },
  }
  function release(event: PointerEvent) {
    if (fingers.delete(event.pointerId)) begin()
  }

  // A phone may be turned meanwhile.
  listen(window, 'resize', () => moveTo(offset.value))
  // A button at its limit loses the focus, and with it the keys would fall silent.
  watch(
    [canGrow, canShrink],
    () => {
      const focused = document.activeElement
      if (focused?.matches(':disabled') && frame.value?.contains(focused)) frame.value.focus()
    },
    { flush: 'post' },
  )

  const style = computed(() => ({
    transform: `translate(${offset.value.x}px, ${offset.value.y}px) scale(${scale.value})`,
    transition: isHeld.value ? 'none' : undefined,
  }))
  return { scale, canGrow, canShrink, style, listeners, grow, shrink, reset, moveBy }
}

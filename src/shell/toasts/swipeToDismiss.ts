import { prefersLessMotion } from '@/lib/prefersLessMotion'
import { swallowClick } from '@/lib/swallowClick'
import { createSwipeAnimation, type SwipeAxis } from './swipeAnimation'

/** The release. The event itself forgets the swiped element before that is out of sight. */
type Release = Pick<PointerEvent, 'type' | 'pointerId' | 'clientX' | 'clientY' | 'target' | 'currentTarget'>

interface Options {
  /** False where controls inside must get their own clicks: then only what has become a swipe is held. */
  capture?: boolean
  /** For rows of a list, which scrolls upwards and downwards. */
  sidewaysOnly?: boolean
  /** "ignore": a press on a control inside the element is no swipe. */
  nestedActions?: 'ignore' | 'allow'
  /** What moves, if not the element itself; null when nothing does. */
  surface?: (element: HTMLElement) => HTMLElement | null
}

interface Gesture {
  element: HTMLElement
  down: PointerEvent
  last: PointerEvent
  /** In pixels a millisecond, smoothed. */
  speed: { x: number; y: number }
  /** Chosen once the pointer has clearly moved. */
  axis: SwipeAxis | null
  /** Null for people who prefer less motion. */
  animation: ReturnType<typeof createSwipeAnimation> | null
}

const CONTROLS = 'button, a, input, textarea, select, [role="button"]'

/**
 * Lets people throw something away, sideways or upwards: far enough, or quickly enough. Bind the handlers to the
 * pointer events of the element, which needs a `touch-action` style: else the browser scrolls instead.
 */
export function createSwipeToDismiss(
  onDismiss: (release: Release) => void,
  {
    capture = true,
    sidewaysOnly = false,
    nestedActions = 'ignore',
    surface = element => element,
  }: Options = {},
) {
  let gesture: Gesture | null = null

  function start(event: PointerEvent) {
    cancel()
    const element = event.currentTarget as HTMLElement
    if (!event.isPrimary || event.button !== 0) return
    if (nestedActions === 'ignore' && isOnControl(event, element)) return
    gesture = { element, down: event, last: event, speed: { x: 0, y: 0 }, axis: null, animation: null }
    if (capture) hold(event)
  }

  /** The rest of the gesture comes here, wherever the pointer goes. */
  function hold({ pointerId }: PointerEvent) {
    try {
      gesture?.element.setPointerCapture(pointerId)
    } catch {
      cancel()
    }
  }

  function move(event: PointerEvent) {
    if (event.pointerId !== gesture?.down.pointerId || event.currentTarget !== gesture.element) return
    if (event.pointerType === 'mouse' && !event.buttons) return cancel()
    gesture.speed = speedAt(event, gesture)
    gesture.last = event

    const { dx, dy } = distance(gesture.down, event)
    if (!gesture.axis && Math.hypot(dx, dy) >= 6) {
      gesture.axis = Math.abs(dx) >= Math.abs(dy) ? 'x' : 'y'
      if (sidewaysOnly && gesture.axis === 'y') return cancel()
      const moving = prefersLessMotion() ? null : surface(gesture.element)
      gesture.animation = moving && createSwipeAnimation(moving)
    }
    if (!gesture.axis) return
    gesture.animation?.follow(gesture.axis, dx, dy)
    if (!capture) hold(event)
  }

  async function end(event: PointerEvent) {
    if (event.pointerId !== gesture?.down.pointerId) return
    const { element, down, axis, animation } = gesture
    const wayOut = event.currentTarget === element && findWayOut(event, gesture)
    // Browsers know whether a finger has slipped or swiped, but end each drag of the mouse with a click.
    if (axis && (wayOut || event.pointerType === 'mouse')) swallowClick()
    // What has begun sideways may still end upwards.
    if (!wayOut || (sidewaysOnly && wayOut === 'y')) return cancel()

    gesture = null
    const { type, pointerId, clientX, clientY, target } = event
    await animation?.flyOut(wayOut, distance(down, event).dx)
    onDismiss({ type, pointerId, clientX, clientY, target, currentTarget: element })
  }

  /** Everything is back where it was. */
  function cancel() {
    gesture?.animation?.springBack()
    gesture = null
  }

  return { start, move, end, cancel }
}

const distance = (from: PointerEvent, to: PointerEvent) => ({
  dx: to.clientX - from.clientX,
  dy: to.clientY - from.clientY,
})

function isOnControl({ target }: PointerEvent, element: HTMLElement): boolean {
  const control = (target as Element).closest(CONTROLS)
  return control !== element && element.contains(control)
}

function speedAt(event: PointerEvent, { last, speed }: Gesture) {
  const { dx, dy } = distance(last, event)
  const passed = Math.max(1, event.timeStamp - last.timeStamp)
  return { x: (0.8 * dx) / passed + 0.2 * speed.x, y: (0.8 * dy) / passed + 0.2 * speed.y }
}

/** Where the element leaves, or null when it stays. */
function findWayOut(
  release: PointerEvent,
  { down, last, speed, axis, animation }: Gesture,
): SwipeAxis | null {
  const { dx, dy } = distance(down, release)
  if (Math.abs(dx) >= 48 && Math.abs(dx) > Math.abs(dy)) return 'x'
  if (dy <= -48 && -dy > Math.abs(dx)) return 'y'

  // A short fling counts too, unless the pointer rested before it was lifted.
  if (!animation || release.timeStamp - last.timeStamp > 90) return null
  const [way, pace] = axis === 'x' ? [Math.abs(dx), speed.x * Math.sign(dx)] : [-dy, -speed.y]
  return way >= 16 && pace >= 0.45 ? axis : null
}

import { onScopeDispose } from 'vue'

const HOLD_MS = 500
/** A finger is never quite still. */
const TREMBLE_PX = 10
/** Some phones ask for a menu by themselves, during the press or shortly after it. */
const ECHO_MS = 800

export interface Point {
  x: number
  y: number
}

/**
 * Opens the menu of something: for a finger that rests on it, and for whatever else asks for one, such as the right
 * button of a mouse. Listen passively to the touches, or the page can't scroll before they are answered.
 */
export function useLongPress(open: (at: Point) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start: Point = { x: 0, y: 0 }
  let quietUntil = 0
  const stop = () => clearTimeout(timer)
  onScopeDispose(stop)

  return {
    begin({ touches: [touch, other] }: TouchEvent) {
      stop()
      quietUntil = 0
      if (!touch || other) return
      start = { x: touch.clientX, y: touch.clientY }
      timer = setTimeout(() => {
        quietUntil = Infinity
        open(start)
      }, HOLD_MS)
    },
    move({ touches: [touch, other] }: TouchEvent) {
      const way = touch ? Math.hypot(touch.clientX - start.x, touch.clientY - start.y) : Infinity
      if (other || way > TREMBLE_PX) stop()
    },
    end() {
      stop()
      if (quietUntil) quietUntil = Date.now() + ECHO_MS
    },
    askForMenu(event: MouseEvent) {
      event.preventDefault()
      event.stopPropagation()
      stop()
      if (Date.now() > quietUntil) open({ x: event.clientX, y: event.clientY })
    },
  }
}

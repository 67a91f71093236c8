import { watch } from 'vue'
import { listen } from './listen'

/** How soon and how near a second press may still be meant for what stood there before. */
const DOUBLE_PRESS_MS = 500
const SAME_PLACE = 40

/** The press that came last, and whether something else has taken its place since. */
let last = { x: NaN, y: NaN, at: NaN }
let isReplaced = false

/**
 * Something else stands now where people press: the second half of a double press does nothing there. Browsers count
 * only quicker ones as double.
 */
export function ignoreDoublePress(at = last.at) {
  last.at = at
  isReplaced = true
}

/** A key or the back action is no press: the next one after it can't be the second half of a double press. */
export const forgetPress = () => void (last.x = NaN)

/**
 * Calls `ignoreDoublePress` whenever the value of `keysInSight` changes. People may have waited for that, and press
 * again just then, however long ago they have pressed first.
 */
export const ignoreDoublePressOnChange = (keysInSight: () => unknown) =>
  watch(keysInSight, () => ignoreDoublePress(performance.now()), { flush: 'sync' })

/**
 * The same where a slow phone has much to draw: what stands there now can be seen only some time later, and until then
 * every press is meant for what stood there before.
 */
export function ignorePressUntilSeen() {
  ignoreDoublePress(Infinity)
  requestAnimationFrame(() => setTimeout(() => isReplaced && ignoreDoublePress(performance.now())))
}

function endDoublePress(event: MouseEvent) {
  // A key that presses a button has no count of clicks.
  if (!event.detail) return
  const { clientX: x, clientY: y, timeStamp: at } = event
  const isNear = Math.hypot(x - last.x, y - last.y) < SAME_PLACE
  if (isReplaced && isNear && at - last.at < DOUBLE_PRESS_MS) {
    event.preventDefault()
    event.stopPropagation()
  } else {
    last = { x, y, at }
    isReplaced = false
  }
}
if (typeof window !== 'undefined') {
  listen(window, 'click', endDoublePress, { capture: true })
  listen(window, 'keydown', forgetPress, { capture: true })
}

import { watch } from 'vue'

/** How long and how near a second press may still be meant for what stood there before. */
const DOUBLE_PRESS_MS = 500
const SAME_PLACE = 40

/**
 * The screen of a call comes up under fingers that are pressing something else, and changes its keys under those that
 * have just answered; so does a talk with the assistant. What wasn't meant for the keys in sight does nothing.
 * `changedAt` is when the first of them came.
 */
export function useMeantPresses(keysInSight: () => unknown, changedAt = performance.now()) {
  watch(keysInSight, () => (changedAt = performance.now()), { flush: 'sync' })

  let isPressedHere = false
  let last: MouseEvent | undefined

  function isMeant(event: MouseEvent) {
    // A key that presses a button has no count of clicks.
    if (!event.detail) return true
    const distance = last && Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY)
    const isSecond = event.detail > 1 || (distance ?? Infinity) < SAME_PLACE
    return isPressedHere && !(isSecond && event.timeStamp - changedAt < DOUBLE_PRESS_MS)
  }

  return {
    beginPress: () => (isPressedHere = true),
    endPress(event: MouseEvent) {
      if (!isMeant(event)) {
        event.preventDefault()
        event.stopPropagation()
      }
      isPressedHere = false
      last = event
    },
  }
}

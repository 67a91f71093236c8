import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { prefersLessMotion } from '@/lib/prefersLessMotion'

/** By then whatever is on its way has been loaded, or has failed. */
const LONGEST_MS = 20_000
const MOVES = ['pointerdown', 'touchstart', 'wheel', 'keydown'] as const

/** Whatever somebody does that may lead them elsewhere on the page. */
export function onUserInput(tell: () => void) {
  for (const move of MOVES) listen(window, move, tell, { capture: true, passive: true })
}

/** Leads to a part of the page. What is still loading would push it away, so it is held in sight until somebody moves. */
export function useHoldInSight() {
  let letGo = () => {}
  onUserInput(() => letGo())
  onScopeDispose(() => letGo())

  return function holdInSight(
    part: Element,
    /** What grows. */
    page: Element,
    behavior: ScrollBehavior = prefersLessMotion() ? 'instant' : 'smooth',
  ) {
    letGo()
    const observer = new ResizeObserver(() => {
      part.scrollIntoView({ behavior })
      behavior = 'instant'
    })
    observer.observe(page)
    const timer = setTimeout(() => letGo(), LONGEST_MS)
    letGo = () => (observer.disconnect(), clearTimeout(timer))
  }
}

import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { prefersLessMotion } from '@/lib/prefersLessMotion'

/** By then whatever is on its way has been loaded, or has failed. */
const LONGEST_MS = 20_000
const MOVES = ['pointerdown', 'touchstart', 'wheel', 'keydown'] as const

/** Leads to a part of the page. What is still loading would push it away, so it is held in sight until somebody moves. */
export function useHoldInSight() {
  let letGo = () => {}
  for (const move of MOVES) listen(window, move, () => letGo(), { capture: true, passive: true })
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

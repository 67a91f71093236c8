import { onMounted, onScopeDispose, type Ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import { focusHeading } from '@/ui/dialogFocus'

/** By then whatever stands above a part has been loaded, or has failed. */
const LONGEST_MS = 20_000
const MOVES = ['pointerdown', 'touchstart', 'wheel', 'keydown'] as const

/**
 * Leads to the parts of the page by their ids, and at first to the one that the address names. What stands above a part
 * may still be loading and would push it away, so it is held in sight until somebody moves.
 */
export function useWayToParts(page: Readonly<Ref<HTMLElement | null>>) {
  let letGo = () => {}

  function goTo(id: string, behavior: ScrollBehavior = prefersLessMotion() ? 'instant' : 'smooth') {
    letGo()
    const place = document.getElementById(id)
    if (!place || !page.value) return
    const observer = new ResizeObserver(() => {
      place.scrollIntoView({ behavior })
      behavior = 'instant'
    })
    observer.observe(page.value)
    const timer = setTimeout(() => letGo(), LONGEST_MS)
    letGo = () => (observer.disconnect(), clearTimeout(timer))
    focusHeading(place.closest('section, .profile-part'))
  }
  for (const move of MOVES) listen(window, move, () => letGo(), { capture: true, passive: true })
  onScopeDispose(() => letGo())

  const { hash } = useRoute()
  // Whoever comes back finds the page where they have left it.
  const isBack = Boolean(useRouter().options.history.state.forward)
  onMounted(() => hash && !isBack && goTo(hash.slice(1), 'instant'))
  return goTo
}

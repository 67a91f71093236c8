import { onMounted, onScopeDispose, type Ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { focusHeading } from '@/ui/dialogFocus'

/** By then whatever stands above it has been loaded, or has failed. */
const LONGEST_MS = 20_000
const MOVES = ['pointerdown', 'touchstart', 'wheel', 'keydown'] as const

/**
 * Leads to the part that the address names. What stands above it is still being loaded and pushes it away, so it is
 * held in sight until somebody moves.
 */
export function useNamedPlace(page: Readonly<Ref<HTMLElement | null>>) {
  const id = useRoute().hash.slice(1)
  // Whoever comes back finds the page where they have left it.
  const isBack = Boolean(useRouter().options.history.state.forward)
  if (!id || isBack) return

  onMounted(() => {
    const place = () => document.getElementById(id)
    const observer = new ResizeObserver(() => place()?.scrollIntoView({ behavior: 'instant' }))
    if (page.value) observer.observe(page.value)
    const part = place()?.closest('section, .profile-part')
    if (part) focusHeading(part)

    const letGo = () => observer.disconnect()
    const timer = setTimeout(letGo, LONGEST_MS)
    for (const move of MOVES) listen(window, move, letGo, { capture: true, passive: true })
    onScopeDispose(() => (clearTimeout(timer), letGo()))
  })
}

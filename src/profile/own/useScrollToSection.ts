import { onMounted, type Ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { focusHeading } from '@/ui/dialogFocus'
import { useHoldInSight } from '@/ui/useHoldInSight'

/** Leads to the parts of the page by their ids, and at first to the one that the address names. */
export function useScrollToSection(page: Readonly<Ref<HTMLElement | null>>) {
  const holdInSight = useHoldInSight()
  function goTo(id: string, behavior?: ScrollBehavior) {
    const part = document.getElementById(id)
    if (!part || !page.value) return
    holdInSight(part, page.value, behavior)
    focusHeading(part.closest('section, .profile-part'))
  }

  const { hash } = useRoute()
  // Whoever comes back finds the page where they have left it.
  const isBack = Boolean(useRouter().options.history.state.forward)
  onMounted(() => hash && !isBack && goTo(hash.slice(1), 'instant'))
  return goTo
}

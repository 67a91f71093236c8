import { computed, onMounted, onScopeDispose, ref, type Ref } from 'vue'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { useMedia } from '@/ui/useMedia'

/** Which slide is shown, and whether the show goes on by itself: only while somebody may be watching. */
export function useStoryShow(section: Ref<Element | null>, count: number) {
  const index = ref(0)
  /** Counts the slides shown so far, so that the time of each begins anew. */
  const turn = ref(0)
  const isHovered = ref(false)
  const hasFocus = ref(false)
  const isHeld = ref(false)
  const isPaused = ref(false)
  const isInView = ref(false)
  const isPageInSight = ref(true)
  const wantsLessMotion = useMedia('(prefers-reduced-motion: reduce)')

  const isPlaying = computed(
    () =>
      isInView.value &&
      isPageInSight.value &&
      ![isHovered, hasFocus, isHeld, isPaused, wantsLessMotion].some(reason => reason.value),
  )

  watchPageVisibility(inSight => (isPageInSight.value = inSight))
  onMounted(() => {
    if (!('IntersectionObserver' in window)) return (isInView.value = true)
    const observer = new IntersectionObserver(entries => (isInView.value = entries.at(-1)!.isIntersecting), {
      threshold: 0.35,
    })
    observer.observe(section.value!)
    onScopeDispose(() => observer.disconnect())
  })

  function show(slide: number) {
    index.value = (slide + count) % count
    turn.value++
  }

  /** Whoever turns the slides wants to see them go on, also with the mouse still over them. */
  function turnTo(slide: number) {
    isHovered.value = false
    show(slide)
  }

  function togglePause() {
    isPaused.value = !isPaused.value
    if (!isPaused.value) isHovered.value = hasFocus.value = false
  }

  return { index, turn, isHovered, hasFocus, isHeld, isPaused, isPlaying, show, turnTo, togglePause }
}

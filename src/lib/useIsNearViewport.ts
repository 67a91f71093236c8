import { onMounted, onScopeDispose, ref, type Ref } from 'vue'

/** True from the moment when somebody has scrolled near to the element: what it needs can come then. */
export function useIsNearViewport(element: Readonly<Ref<Element | null>>, pixels = 600) {
  const isNear = ref(false)
  const observer = new IntersectionObserver(
    entries => {
      if (!entries.some(({ isIntersecting }) => isIntersecting)) return
      isNear.value = true
      observer.disconnect()
    },
    { rootMargin: `${pixels}px 0px` },
  )
  onMounted(() => observer.observe(element.value!))
  onScopeDispose(() => observer.disconnect())
  return isNear
}

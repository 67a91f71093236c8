import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { prefersLessMotion } from '@/lib/prefersLessMotion'

const DURATION_MS = 1400

/** How much of a figure to show, 0 to 1: it grows to all of it, anew with each one that comes. */
export function useCountUpProgress(figures: Ref<unknown>) {
  const part = ref(1)
  let frame = 0
  const stop = () => cancelAnimationFrame(frame)

  watch(figures, figures => {
    stop()
    if (!figures || prefersLessMotion()) return (part.value = 1)
    const start = performance.now()
    const grow = () => {
      const passed = Math.min((performance.now() - start) / DURATION_MS, 1)
      part.value = 1 - (1 - passed) ** 3
      if (passed < 1) frame = requestAnimationFrame(grow)
    }
    grow()
  })
  onScopeDispose(stop)
  return part
}

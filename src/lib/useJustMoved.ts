import { onScopeDispose, readonly, ref } from 'vue'

/** For so long a finger still means what stood there before it was moved. */
const AIMED_MS = 400

/** Whether what people press has just moved. Whoever moves it says so with the function. */
export function useJustMoved() {
  const hasMoved = ref(false)
  let frame = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  function forget() {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }
  onScopeDispose(forget)
  function tellMoved() {
    forget()
    hasMoved.value = true
    // A busy phone shows it only later.
    frame = requestAnimationFrame(() => (timer = setTimeout(() => (hasMoved.value = false), AIMED_MS)))
  }
  return { hasMoved: readonly(hasMoved), tellMoved }
}

import { onScopeDispose, readonly, ref } from 'vue'

/** The time, told anew every so often: for what a screen says about the age of things. */
export function useNow(everyMs: number) {
  const now = ref(Date.now())
  const timer = setInterval(() => (now.value = Date.now()), everyMs)
  onScopeDispose(() => clearInterval(timer))
  return readonly(now)
}

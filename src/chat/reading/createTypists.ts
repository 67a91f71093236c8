import { onScopeDispose, ref } from 'vue'

/** The end may get lost on its way. */
const FORGET_MS = 3000

/** Where somebody is writing, or who is. */
export function createTypists() {
  const typists = ref<string[]>([])
  const timers = new Map<string, ReturnType<typeof setTimeout>>()

  function forget(id: string) {
    clearTimeout(timers.get(id))
    timers.delete(id)
    typists.value = [...timers.keys()]
  }
  function remember(id: string) {
    clearTimeout(timers.get(id))
    timers.set(id, setTimeout(forget, FORGET_MS, id))
    typists.value = [...timers.keys()]
  }

  onScopeDispose(() => timers.forEach(clearTimeout))
  return { typists, remember, forget }
}

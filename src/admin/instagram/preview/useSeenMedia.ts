import { ref } from 'vue'

/** Nobody may approve what they haven't seen: which photos and films of a version have loaded. */
export function useSeenMedia() {
  const loaded = ref<string[]>([])
  const hasFailed = ref(false)
  /** A key for what shows them: with a new one they load again. */
  const showing = ref(0)
  return {
    hasFailed,
    showing,
    has: (assets: { sha256: string }[] = []) =>
      !hasFailed.value && assets.every(({ sha256 }) => loaded.value.includes(sha256)),
    add: (sha256: string) => void loaded.value.push(sha256),
    showAnew() {
      loaded.value = []
      hasFailed.value = false
      showing.value++
    },
  }
}

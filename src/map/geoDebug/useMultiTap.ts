import { computed, onScopeDispose, ref } from 'vue'

const MANY = 10
const PAUSE_MS = 500

/** Calls `many` at the tenth quick press. If they stop earlier, even after one, it calls `few` a single time. */
export function useMultiTap({ few, many }: { few: () => void; many: () => void }) {
  const count = ref(0)
  let timer: ReturnType<typeof setTimeout>

  function end(act?: () => void) {
    clearTimeout(timer)
    count.value = 0
    act?.()
  }
  onScopeDispose(end)

  return {
    isCounting: computed(() => count.value > 0),
    tap() {
      count.value++
      clearTimeout(timer)
      if (count.value === MANY) end(many)
      else timer = setTimeout(end, PAUSE_MS, few)
    },
  }
}

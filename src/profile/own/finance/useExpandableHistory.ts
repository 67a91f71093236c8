import { ref } from 'vue'
import type { Run } from '@/lib/useLatest'
import { useLoad } from '@/shell/loading/useLoad'

/** A list that is loaded when somebody wants to see it, and stays for the next time. */
export function useExpandableHistory<Entry>(fetch: (run: Run) => Promise<Entry[]>) {
  const list = useLoad(fetch)
  const isOpen = ref(false)
  function toggle() {
    isOpen.value = !isOpen.value
    if (isOpen.value && !list.content.value?.length) void list.load()
  }
  return { ...list, isOpen, toggle }
}
export type ExpandableHistory<Entry> = ReturnType<typeof useExpandableHistory<Entry>>

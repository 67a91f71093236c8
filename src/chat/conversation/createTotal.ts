import { ref } from 'vue'
import { isTemporaryId } from '@/server/device/chatMessages'

/** How many messages a chat has: what the service has said last, and what has happened since. */
export function createTotal() {
  const total = ref<number | null>(null)
  /* Things are told more than once, and each message counts once. */
  let written = new Set<string>()
  const deleted = new Set<string>()

  function count(counted: Set<string>, id: unknown, step: number) {
    if (!id || isTemporaryId(id) || counted.has(String(id))) return
    counted.add(String(id))
    if (total.value !== null) total.value += step
  }
  return {
    total,
    write: (id: unknown) => count(written, id, 1),
    remove: (id: unknown) => count(deleted, id, -1),

    /**
     * The service has counted what is on its newest page, also what was deleted while that was on its way, and what is
     * older.
     */
    begin(told: number, page: string[], older: string[]) {
      total.value = told - page.filter(id => deleted.has(id)).length
      written = new Set([...page, ...older, ...deleted])
    },
  }
}

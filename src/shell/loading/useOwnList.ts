import { ref, type Ref } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { failureText } from './replies'

/** A list that changes under people's eyes: by their own steps and by the other side's. */
export function useOwnList<Entry extends { id: string }>(
  fetch: (run: Run) => Promise<Entry[]>,
  /** What to say when nobody knows why the list could not be loaded. */
  fallback: () => string,
) {
  const entries = ref([]) as Ref<Entry[]>
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorText = ref('')
  const loading = useLatest()
  let isOnItsWay = false
  let newest = Promise.resolve()
  const load = () => (newest = read())

  async function read() {
    const run = loading.start()
    isOnItsWay = true
    try {
      const loaded = await fetch(run)
      if (!run.current) return
      entries.value = loaded
      state.value = 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('A list could not be loaded', error)
      errorText.value = failureText(error, fallback())
      state.value = 'error'
    } finally {
      if (run.current) isOnItsWay = false
    }
  }
  /**
   * In silence, as long as all goes well. A list that is on its way is shown first: over a bad line it has taken long
   * enough.
   */
  const reload = mergedReload(() => newest.then(load))
  function retry() {
    state.value = 'loading'
    return load()
  }

  /** A list that is on its way while something changes may be the one from before: it must not bring that back. */
  function giveUpOldList() {
    if (!isOnItsWay) return
    loading.end()
    void reload()
  }

  const find = (id: unknown) => entries.value.find(entry => entry.id === id)
  /** Whatever was begun on an entry ends on the one that has its id by then. */
  function update(id: unknown, change: (entry: Entry) => void) {
    const entry = find(id)
    if (entry) change(entry)
    giveUpOldList()
  }
  /** Told again, an entry stays as it is. */
  function add(entry: Entry) {
    if (find(entry.id)) return
    entries.value = [entry, ...entries.value]
    giveUpOldList()
  }
  function remove(id: string) {
    entries.value = entries.value.filter(entry => entry.id !== id)
    giveUpOldList()
  }

  void load()
  return { entries, state, errorText, retry, reload, find, update, add, remove }
}

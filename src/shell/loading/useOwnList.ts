import { ref, toRaw, type Ref } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { keepUpToDate, tellOtherWindows } from './keepUpToDate'
import { useLoadFailure } from './useLoadFailure'

/** A list that takes longer may have been lost: whoever waits for the next one waits no longer for it. */
const PATIENCE_MS = 2000

/** A list that changes under people's eyes: by their own steps and by the other side's. */
export function useOwnList<Entry extends { id: string }>(
  fetch: (run: Run) => Promise<Entry[]>,
  /** What to say when nobody knows why the list could not be loaded. */
  fallback: () => string,
  /** What the device still knows of it, for until the service answers. */
  readKept?: () => Promise<Entry[]>,
) {
  const entries = ref([]) as Ref<Entry[]>
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const failure = useLoadFailure(() => reload(), fallback)
  const loading = useLatest()
  /** All lists that are on their way together have one run, and it ends with the last that was asked for. */
  let run: Run | undefined
  let asked = 0
  let shown = 0
  /** What the newest list said, as long as nothing was changed here. */
  let told = ''
  /** Somebody has a reason to ask, and not only the clock. */
  let hasReason = false

  /** Over a bad line an older list is better than none, until a newer one has come. */
  async function load() {
    const number = ++asked
    if (!run?.current) run = loading.start()
    const mine = run
    try {
      const loaded = await fetch(mine)
      if (!mine.current || number < shown) return
      shown = number
      showNews(loaded)
      state.value = 'ready'
      failure.forget()
    } catch (error) {
      if (!mine.current || number < shown || isCancellationError(error)) return
      failure.explain(error)
      state.value = 'error'
    } finally {
      if (mine.current && number === asked) loading.end()
    }
  }
  /** Screens ask more about what a list brings: the same as before is no news when only the clock has asked for it. */
  function showNews(loaded: Entry[]) {
    const news = JSON.stringify(loaded)
    if (hasReason || news !== told) entries.value = loaded
    told = news
    hasReason = false
  }

  async function showKept() {
    try {
      const kept = (await readKept?.()) ?? []
      if (!shown && !entries.value.length) entries.value = kept
    } catch (error) {
      logger.warn('A kept list could not be read:', error)
    }
  }

  const ask = mergedReload(() => Promise.race([load(), pause(PATIENCE_MS)]))
  /** In silence, as long as all goes well. */
  function reload() {
    hasReason = true
    return ask()
  }
  function retry() {
    hasReason = true
    state.value = 'loading'
    return load()
  }

  function afterChange() {
    tellOtherWindows()
    outdateOlder()
  }
  function outdateOlder() {
    told = ''
    // A list that is on its way may be the one from before: it must not bring that back.
    if (!run?.current) return
    loading.end()
    void reload()
  }

  const find = (id: unknown) => entries.value.find(entry => entry.id === id)
  /** Whatever was begun on an entry ends on the one that has its id by then. */
  function update(id: unknown, change: (entry: Entry) => void) {
    const entry = find(id)
    if (entry) change(entry)
    afterChange()
  }
  /** Told again, an entry stays as it is. */
  function add(entry: Entry) {
    if (find(entry.id)) return
    entries.value = [entry, ...entries.value]
    afterChange()
  }
  function remove(id: string) {
    entries.value = entries.value.filter(entry => entry.id !== id)
    afterChange()
  }

  /** What others have done. Their live events tell every window by themselves. */
  function hear(change: (entries: Entry[]) => Entry[]) {
    // Watching each field of a thousand entries would take an old phone too long.
    entries.value = change(toRaw(entries.value))
    outdateOlder()
  }

  keepUpToDate(reload, { ask, isLate: () => Boolean(run?.current) })
  void showKept()
  void load()
  return { entries, state, errorText: failure.text, retry, reload, find, update, add, remove, hear }
}

import { ref, toRaw, type Ref } from 'vue'
import { keepListOrder } from '@/lib/keepListOrder'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import { isCancellationError, isRetryableStatus, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { keepUpToDate, tellOtherWindows } from './keepUpToDate'
import { useLoadFailure } from './useLoadFailure'

/** A list that takes longer may have been lost: whoever waits for the next one waits no longer for it. */
const PATIENCE_MS = 2000

/** What the device knows of a list: shown until the service answers, and where it doesn't. */
export interface ListCache<Entry> {
  read(): Promise<Entry[]>
  write(entries: Entry[]): Promise<unknown>
}

/** Null: what has become of the list only the service can tell. */
type Change<Entry> = (entries: Entry[]) => Entry[] | null

/** A list that changes under people's eyes: by their own steps and by the other side's. */
export function useOwnList<Entry extends { id: string }>(
  fetch: (run: Run) => Promise<Entry[]>,
  {
    fallback = () => '',
    kept,
    canWait = false,
    goInSilence = false,
    newcomers,
  }: {
    /** What to say when nobody knows why it has failed; nothing where a title already says what has. */
    fallback?: (error: unknown) => string
    kept?: ListCache<Entry>
    /** News can wait until somebody looks again: without a live connection nobody asks again and again. */
    canWait?: boolean
    /** Nobody tells live when an entry goes: as long as there are any, the service is asked again and again. */
    goInSilence?: boolean
    /** The rows have buttons: whoever stands there keeps the place, and this is where others come. */
    newcomers?: 'first' | 'last'
  } = {},
) {
  const entries = ref([]) as Ref<Entry[]>
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const failure = useLoadFailure(() => reload(), fallback)
  const loading = useLatest()
  /** All lists that are on their way together have one run, and it ends with the last that was asked for. */
  let run: Run | undefined
  /** What others have done during this run: the lists that are on their way may not know it yet. */
  let heard: Change<Entry>[] = []
  let asked = 0
  let shown = 0
  /** What the newest list said, as long as nothing was changed here. */
  let told = ''
  /** Somebody has a reason to ask, and not only the clock. */
  let hasReason = false
  /** The service broke down over the newest list. Not every screen says so, or lets people ask once more. */
  let isMissing = false

  /** Over a bad line an older list is better than none, until a newer one has come. */
  async function load() {
    const number = ++asked
    if (!run?.current) {
      run = loading.start()
      heard = []
    }
    const mine = run
    const before = heard.length
    try {
      const loaded = await fetch(mine)
      if (!mine.current || number < shown) return
      shown = number
      showNews(heard.slice(before).reduce(hearAgain, loaded))
      keep()
      state.value = 'ready'
      isMissing = false
      failure.forget()
    } catch (error) {
      if (!mine.current || number < shown || isCancellationError(error)) return
      isMissing = isRetryableStatus(statusOf(error))
      failure.explain(error)
      state.value = 'error'
    } finally {
      if (mine.current && number === asked) loading.end()
    }
  }
  /** Screens fetch more for each new list, so one that only the timer asked for and that brings nothing new is ignored. */
  function showNews(loaded: Entry[]) {
    const news = JSON.stringify(loaded)
    if (hasReason || news !== told) {
      entries.value = newcomers ? keepListOrder(entries.value, loaded, newcomers) : loaded
    }
    told = news
    hasReason = false
  }

  async function showKept() {
    try {
      const known = (await kept?.read()) ?? []
      // An empty list would count as the first that has come.
      if (known.length && !shown && !entries.value.length) entries.value = known
    } catch (error) {
      logger.warn('A kept list could not be read:', error)
    }
  }
  const keep = () =>
    kept?.write(toRaw(entries.value)).catch(error => logger.warn('A list could not be kept:', error))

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
    told = ''
    void keep()
    tellOtherWindows()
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
    entries.value = newcomers === 'last' ? [...entries.value, entry] : [entry, ...entries.value]
    afterChange()
  }
  function remove(id: string) {
    entries.value = entries.value.filter(entry => entry.id !== id)
    afterChange()
  }

  /** What others have done. Their live events tell every window by themselves. */
  function hear(change: Change<Entry>) {
    told = ''
    if (run?.current) heard.push(change)
    // Watching each field of a thousand entries would take an old phone too long.
    const changed = change(toRaw(entries.value))
    if (changed) entries.value = changed
    else if (!run?.current) void reload()
  }
  function hearAgain(loaded: Entry[], change: Change<Entry>) {
    const changed = change(loaded)
    if (!changed) void reload()
    return changed ?? loaded
  }

  keepUpToDate(reload, {
    ask: canWait ? () => {} : ask,
    isUnsure: () => Boolean(run?.current) || isMissing || (goInSilence && entries.value.length > 0),
  })
  void showKept()
  void load()
  return { entries, state, errorText: failure.text, retry, reload, find, update, add, remove, hear }
}

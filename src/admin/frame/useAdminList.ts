import { onScopeDispose, ref, watch, type Ref, type WatchSource } from 'vue'
import { useLoad } from '@/shell/loading/useLoad'
import { isSame } from './isSame'

const TYPING_MS = 250

interface AdminPage<Row> {
  rows: Row[]
  page: number
  /** 0 when nothing is found. */
  pages: number
  total: number
}

/** All that is there, for lists that come in one piece. */
export const asOnePage = <Row>(rows: Row[]): AdminPage<Row> => ({
  rows,
  page: 1,
  pages: 1,
  total: rows.length,
})

/**
 * One page of a list. It stays in sight until the next one has come, and one that has gone becomes the last there is.
 * Whatever else `fetch` gives with its rows, such as a summary, is passed on.
 */
export function useAdminList<Row extends { id: string | number }, More extends object>(
  fetch: (page: number, signal: AbortSignal) => Promise<AdminPage<Row> & More>,
  {
    chosen = [],
    typed,
    page: asked = ref(1),
  }: { chosen?: WatchSource[]; typed?: () => string; page?: Ref<number> },
  /** What to say when nobody knows why it could not be loaded. */
  fallback: (failure: unknown) => string,
  explain?: (failure: unknown, fallback: string) => string,
) {
  const list = useLoad(
    async ({ signal }) => {
      const page = await fetch(asked.value, signal)
      const last = Math.max(page.pages, 1)
      if (asked.value <= last) return page
      asked.value = last
      return fetch(asked.value, signal)
    },
    fallback,
    explain,
  )
  const { content: shown } = list

  function load(page = asked.value) {
    asked.value = page
    return list.load()
  }
  const rows = (): Row[] => shown.value?.rows ?? []
  const find = (id: Row['id']) => rows().find(row => row.id === id)

  /** What the service has said of a record; null when it is gone. The rest of the list comes anew. */
  function put(id: Row['id'], now: Row | null) {
    const page = shown.value
    if (page) shown.value = { ...page, rows: rows().flatMap(row => (row.id === id ? (now ?? []) : row)) }
    void load()
  }

  let typing: ReturnType<typeof setTimeout> | undefined
  /** With whatever is typed by now: that needs no search of its own any more. */
  function search() {
    clearTimeout(typing)
    void load(1)
  }
  if (typed) {
    watch(typed, () => {
      clearTimeout(typing)
      typing = setTimeout(search, TYPING_MS)
    })
  }
  watch(chosen, search)
  onScopeDispose(() => clearTimeout(typing))
  void load()

  return {
    shown,
    state: list.state,
    errorTitle: list.errorTitle,
    load,
    find,
    put,
    /**
     * Asks the service whether a record is still what was shown here, or only the part of it that matters. One that has
     * left the page may just have moved on: if it is gone, the service refuses the change.
     */
    async isUnchanged(row: Row, part: (row: Row) => unknown = row => row) {
      const { rows } = await fetch(asked.value, new AbortController().signal)
      const now = rows.find(({ id }) => id === row.id)
      return !now || isSame(part(now), part(row))
    },
  }
}

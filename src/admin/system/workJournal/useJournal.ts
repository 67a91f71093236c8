import { toRefs, watch } from 'vue'
import * as v from 'valibot'
import { statusOf } from '@/server/api/requestErrors'
import { useChosen } from '@/shell/loading/useChosen'
import { fallbackTextOnly } from '@/shell/loading/useLoad'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, useFilters } from '../../frame/useFilters'
import { JOURNAL_KINDS, JOURNAL_STATUSES, PAGE_SIZE, parseWorkJournalPage } from './journalPage'
import t from './journalTexts'

export const STATUS_FILTERS = ['active', 'all', ...JOURNAL_STATUSES] as const
export const KIND_FILTERS = ['all', ...JOURNAL_KINDS] as const

const Filters = v.object({
  status: choiceFilter(STATUS_FILTERS),
  kind: choiceFilter(KIND_FILTERS),
  page: pageFilter,
})

const statusesOf = (filter: (typeof STATUS_FILTERS)[number]): readonly string[] => {
  if (filter === 'active') return ['open', 'awaiting_owner']
  return filter === 'all' ? JOURNAL_STATUSES : [filter]
}

/** What was looked into and decided, newest first. */
export function useJournal() {
  const { status, kind, page } = toRefs(useFilters(Filters).filters)

  async function fetch(page: number, signal: AbortSignal) {
    const query = new URLSearchParams({
      status: statusesOf(status.value).join(),
      limit: String(PAGE_SIZE),
      offset: String((page - 1) * PAGE_SIZE),
    })
    if (kind.value !== 'all') query.set('kind', kind.value)
    return parseWorkJournalPage(await adminRequest(`/admin/work-journal?${query}`, { signal }), page)
  }
  const list = useAdminList(fetch, { chosen: [status, kind], page }, explain, fallbackTextOnly)
  const { chosen, wayTo, close } = useChosen('entry', id => list.find(String(id)))

  /** Nothing of another filter stands under this one, and nothing before whoever has lost the right to it. */
  const clear = () => (list.shown.value = null)
  watch([status, kind], clear)
  function explain(failure: unknown) {
    if (statusOf(failure) !== 403) return t('error')
    clear()
    return t('forbidden')
  }

  return { list, status, kind, chosen, wayTo, close }
}

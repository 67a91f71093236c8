import { computed, ref, toRefs, watch } from 'vue'
import * as v from 'valibot'
import { count, defineContract, object } from '@/lib/defineContract'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, useFilters } from '../../frame/useFilters'
import { createLogPages, PAGE_SIZE } from './createLogPages'
import { readLogLine } from './logLine'
import { CATEGORY_FILTERS, LEVEL_FILTERS } from './logNames'
import t from './logTexts'

export const LONGEST_SEARCH = 200

const Filters = v.object({
  category: choiceFilter(CATEGORY_FILTERS),
  level: choiceFilter(LEVEL_FILTERS),
  search: v.fallback(v.pipe(v.string(), v.trim(), v.maxLength(LONGEST_SEARCH)), ''),
  page: pageFilter,
})

const Reply = defineContract(
  'ADMIN_LOG_INVALID',
  object({
    logs: v.pipe(v.array(v.unknown()), v.maxLength(PAGE_SIZE)),
    pagination: object({ offset: count, total: count, truncated: v.boolean() }),
  }),
)

/** The service's log, page by page, and what it is narrowed down by. */
export function useLogs() {
  const { filters, isNarrowed, reset: showAll } = useFilters(Filters)
  const { category, level, search, page } = toRefs(filters)
  const words = ref(search.value)
  const asked = computed(() => [category.value, level.value, search.value].join('\n'))

  async function ask(offset: number, signal: AbortSignal) {
    const query = new URLSearchParams({ limit: String(PAGE_SIZE), offset: String(offset) })
    if (level.value !== 'all') query.set('level', level.value)
    if (search.value) query.set('search', search.value)
    return Reply.read(await adminRequest(`/admin/logs/${category.value}?${query}`, { signal }))
  }

  const pages = createLogPages(ask)
  async function fetchLines(page: number, signal: AbortSignal) {
    const wanted = asked.value
    const { logs, pagination, total } = await pages.fetch(page, signal)
    /** Counted from the oldest line, it stays the same when newer ones come. */
    const first = pagination.total - pagination.offset
    return {
      rows: logs.map((line, index) =>
        readLogLine(line, first - index, { level: 'UNKNOWN', category: 'system' }),
      ),
      page,
      pages: Math.ceil(total / PAGE_SIZE),
      total,
      isTruncated: pagination.truncated,
      asked: wanted,
    }
  }

  const list = useAdminList(
    fetchLines,
    { chosen: [asked], page },
    () => t('state.loadError'),
    failureTextByStatus,
  )

  /** Also when nothing has changed: something new may have come in. */
  function find() {
    if (search.value === words.value.trim()) void list.load(1)
    else search.value = words.value.trim()
  }
  function refresh() {
    pages.restart()
    void list.load()
  }
  function reset() {
    words.value = ''
    showAll()
  }
  // Whoever chooses something else means it together with the words that are there by now.
  watch([category, level], () => (search.value = words.value.trim()), { flush: 'sync' })
  // Nothing is typed any more: whoever has cleared the field wants to see everything again.
  watch(words, words => words || (search.value = ''))

  return {
    list,
    /** Lines that were found by other filters would pass for those of the new ones. */
    shown: computed(() => (list.shown.value?.asked === asked.value ? list.shown.value : null)),
    category,
    level,
    words,
    isNarrowed: computed(() => isNarrowed.value || Boolean(words.value)),
    find,
    refresh,
    reset,
  }
}
export type LogsState = ReturnType<typeof useLogs>

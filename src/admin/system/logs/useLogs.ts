import { computed, ref, toRefs, watch } from 'vue'
import * as v from 'valibot'
import { count, defineContract, object } from '@/lib/defineContract'
import { statusText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { choiceInAddress, pageInAddress, useFilters } from '../../frame/useFilters'
import { readLogLine } from './logLine'
import { LOG_CATEGORIES, LOG_LEVELS } from './logNames'
import t from './logTexts'

export const PAGE_SIZE = 50
export const LONGEST_SEARCH = 200

const Filters = v.object({
  category: choiceInAddress(LOG_CATEGORIES),
  level: choiceInAddress(LOG_LEVELS),
  search: v.fallback(v.pipe(v.string(), v.trim(), v.maxLength(LONGEST_SEARCH)), ''),
  page: pageInAddress,
})

const Reply = defineContract(
  'ADMIN_LOG_INVALID',
  object({
    logs: v.pipe(v.array(v.unknown()), v.maxLength(PAGE_SIZE)),
    pagination: object({ offset: count, total: count, truncated: v.boolean() }),
  }),
)

/** How often a page is asked for when lines keep coming in meanwhile. */
const MOST_ATTEMPTS = 3

/** The service's log, page by page, and what it is narrowed down by. */
export function useLogs() {
  const { filters, reset: showAll } = useFilters(Filters)
  const { category, level, search, page } = toRefs(filters)
  const words = ref(search.value)
  const asked = computed(() => [category.value, level.value, search.value].join('\n'))

  /**
   * The service counts from its newest line, so whatever comes in would push lines that were read already on to the next
   * page. All pages are those of the moment when the first one was shown.
   */
  let reading = { asked: '', total: 0, newer: 0 }

  async function fetchLines(page: number, signal: AbortSignal) {
    const query = new URLSearchParams({ limit: String(PAGE_SIZE) })
    if (level.value !== 'all') query.set('level', level.value)
    if (search.value) query.set('search', search.value)
    const mine = asked.value
    let now = page > 1 && reading.asked === mine ? reading : undefined

    for (let attempt = 1; ; attempt++) {
      const offset = (page - 1) * PAGE_SIZE + (now?.newer ?? 0)
      query.set('offset', String(offset))
      const path = `/admin/logs/${category.value}?${query}`
      const { logs, pagination } = Reply.read(await adminRequest(path, { signal }))
      const total = Math.min(now?.total ?? Infinity, pagination.total)
      const newer = pagination.total - total
      const isInPlace = newer === (now?.newer ?? 0) || attempt === MOST_ATTEMPTS
      now = reading = { asked: mine, total, newer }
      if (!isInPlace) continue
      return {
        // Counted from the oldest line, it stays the same when newer ones come.
        rows: logs.map((line, index) =>
          readLogLine(line, pagination.total - offset - index, { level: 'UNKNOWN', category: 'system' }),
        ),
        page,
        pages: Math.ceil(total / PAGE_SIZE),
        total,
        isTruncated: pagination.truncated,
        asked: mine,
      }
    }
  }

  const list = useAdminList(fetchLines, { chosen: [asked], page }, () => t('state.loadError'), statusText)

  /** Also when nothing has changed: something new may have come in. */
  function find() {
    if (search.value === words.value.trim()) refresh()
    else search.value = words.value.trim()
  }
  function refresh() {
    reading.asked = ''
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
    isNarrowed: computed(() => Boolean(words.value) || asked.value !== 'all\nall\n'),
    find,
    refresh,
    reset,
  }
}
export type Logs = ReturnType<typeof useLogs>

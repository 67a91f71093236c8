import { computed, ref, type Ref } from 'vue'
import { searchable } from '@/lib/searchable'
import { getProblemTypeName } from '@/shell/problemNames'
import t from './helpingTexts'
import type { MyResponse } from './myResponsesContract'

const FILTERS = ['all', 'pending', 'accepted', 'rejected', 'cancelled'] as const

/** Narrows the list by status and by words. */
export function useResponseFilter(responses: Ref<MyResponse[]>) {
  const filter = ref<(typeof FILTERS)[number]>('all')
  const search = ref('')

  const withStatus = (status: (typeof FILTERS)[number]) =>
    responses.value.filter(response => status === 'all' || response.status === status)

  const filters = computed(() =>
    FILTERS.map(value => ({
      value,
      label: t(`filter.${value}`),
      total: withStatus(value).length || undefined,
    })),
  )
  const shown = computed(() => {
    const wanted = searchable(search.value)
    return withStatus(filter.value).filter(({ helpRequest: { problem_type, description, address, user } }) =>
      [problem_type, getProblemTypeName(problem_type), description, address, user?.full_name].some(text =>
        searchable(text ?? '').includes(wanted),
      ),
    )
  })

  /** Why nothing is shown. Without any responses the filters are gone, too. */
  const emptyReason = computed(() => {
    if (!responses.value.length) return 'empty'
    return search.value.trim() ? 'nothingFound' : 'noneWithStatus'
  })

  return { filter, filters, search, shown, emptyReason }
}

import { computed, ref } from 'vue'
import { searchable } from '@/lib/searchable'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { isBrokenReplyError, parseCityCatalog } from '../groupContracts'
import t from './cityTexts'

/** The cities whose rooms can be joined, the largest first, and the search among them. */
export function useCities() {
  const {
    content,
    state,
    errorTitle: errorText,
    load,
  } = useLoad(
    async ({ signal }) => parseCityCatalog(await apiService.getCities({ limit: 100 }, { signal })),
    error => t(isBrokenReplyError(error) ? 'citiesContractError' : 'citiesLoadErrorBody'),
  )
  const search = ref('')
  const found = computed(() => {
    const wanted = searchable(search.value)
    return (content.value ?? []).filter(({ name, region }) =>
      [name, region].some(words => searchable(words).includes(wanted)),
    )
  })
  void load()
  return { cities: content, state, errorText, load, search, found }
}

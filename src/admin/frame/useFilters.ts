import { computed, reactive, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import * as v from 'valibot'
import { pendingScreen } from '@/shell/recovery/pendingScreen'

/** One of these, or the first where the address names none. */
export const choiceFilter = <const Value extends string>(values: readonly [Value, ...Value[]]) =>
  v.fallback(v.picklist(values), values[0])
export const textFilter = v.fallback(v.pipe(v.string(), v.trim()), '')
export const pageFilter = v.fallback(v.pipe(v.string(), v.toNumber(), v.safeInteger(), v.minValue(1)), 1)

/**
 * What a list is narrowed down by, and its page. It stands in the address, so that whoever has looked at something else
 * finds the same part of the list on the way back. Anybody can write there: each of the `rules` has a fallback.
 */
export function useFilters<Filters extends Record<string, string | number>>(
  rules: v.GenericSchema<unknown, Filters>,
) {
  const route = useRoute()
  const router = useRouter()
  const { name } = route
  const usual = v.parse(rules, {})
  const filters = reactive({ ...v.parse(rules, route.query) }) as Filters

  const told = () =>
    Object.entries(filters).map(([name, value]) => [name, value === usual[name] ? undefined : String(value)])
  watch([filters, () => route.fullPath, pendingScreen], () => {
    // Whoever is on the way elsewhere must not be called back.
    if (pendingScreen.value || route.name !== name) return
    const place = router.resolve({ query: { ...route.query, ...Object.fromEntries(told()) } })
    if (place.fullPath !== route.fullPath) void router.replace(place)
  })
  return {
    filters,
    /** Something else is wanted than all in the usual order. */
    isNarrowed: computed(() => told().some(([name, value]) => name !== 'page' && value !== undefined)),
    reset: () => Object.assign(filters, usual),
  }
}

/** What is typed into a list's search. Links and the way back say what to find; the menu's entry leads back to all. */
export function useSearchWords(filters: { search: string }) {
  const route = useRoute()
  const { name } = route
  const words = ref(filters.search)
  function follow(screen: typeof pendingScreen.value) {
    const [wanted, before] = [screen, route].map(place => String(place?.query.search ?? ''))
    if (screen?.name !== name || [before, filters.search].includes(wanted)) return
    words.value = filters.search = wanted!
  }
  // From the press on: on a slow line people type before they are there.
  watch(pendingScreen, follow, { flush: 'sync' })
  return words
}

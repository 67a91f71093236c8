import { ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'

/** A parameter of the address may be repeated. */
export const textOf = (parameter: unknown) => String([parameter].flat()[0] ?? '').trim()

/** What a list is searched for. Other screens lead to one record by `search` and the name under which it opens. */
export function useSearch(name: string) {
  const route = useRoute()
  const router = useRouter()
  const searched = () => textOf(route.query.search)

  const words = ref(searched())
  // What is typed instead empties the address, and stays.
  watch(searched, (now, before) => {
    if (now || words.value.trim() === before) words.value = now
  })
  watch(words, now => {
    if (searched() && now.trim() !== searched()) forgetWhatWasMeant()
  })
  function forgetWhatWasMeant() {
    const { search: _search, [name]: _meant, ...query } = route.query
    void router.replace({ query })
  }
  return { words, forgetWhatWasMeant }
}

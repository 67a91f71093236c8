import { computed } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { stepBack } from '../back/appHistory'

/** Which entry of a list is open. The address says so, and the way back from it leads to the list. */
export function useChosen<Entry>(name: string, find: (id: unknown) => Entry | undefined) {
  const route = useRoute()
  const router = useRouter()
  const chosen = computed(() => find(route.query[name]))

  /** To the list, also for those who have come to the entry from elsewhere. What else the address says stays. */
  function close() {
    const { [name]: _, ...query } = route.query
    const list = router.resolve({ query }).fullPath
    if (router.options.history.state.back === list) stepBack()
    else void router.replace(list)
  }
  /** Where an entry opens. What else the address says, such as filters, stays. */
  const wayTo = ({ id }: { id: string | number }) => ({ query: { ...route.query, [name]: id } })
  return { chosen, wayTo, close }
}

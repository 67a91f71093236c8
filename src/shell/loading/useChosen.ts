import { computed } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { stepBack } from '../back/appHistory'

/** Which entry of a list is open. The address says so, and the way back from it leads to the list. */
export function useChosen<Entry>(name: string, find: (id: unknown) => Entry | undefined) {
  const route = useRoute()
  const router = useRouter()
  const chosen = computed(() => find(route.query[name]))

  /** To the list, also for those who have come to the entry from elsewhere. */
  function close() {
    if (router.options.history.state.back === route.path) stepBack()
    else void router.replace(route.path)
  }
  return { chosen, close }
}

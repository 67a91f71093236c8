import { computed, ref, watch, type Ref } from 'vue'
import type { RoadsideRequestContext } from './roadsideContext'
import type { RoadsideRequest } from './roadsideRequest'
import { describeRequestBoard } from './roadsideWords'

/** What the board of a request shows, and how far the helper has come on the road to it. */
export function useRequestBoard(
  request: Readonly<Ref<RoadsideRequest | null>>,
  context: Readonly<Ref<RoadsideRequestContext>>,
) {
  const board = computed(() => describeRequestBoard(context.value, request.value))

  /** How long the way was when it was first heard of: the road is drawn from there. */
  const startKm = ref(0)
  watch(
    () => context.value.distanceKm,
    km => (startKm.value = km === null ? 0 : Math.max(startKm.value, km)),
  )
  /** From 0 to 1; null while nobody drives. */
  const way = computed(() => {
    const { enRoute, eta, distanceKm } = context.value
    if (!enRoute || board.value.notice) return null
    if (eta.nearby) return 1
    return distanceKm !== null && startKm.value ? 1 - distanceKm / startKm.value : 0
  })

  const isCardOpen = ref(false)
  // Open, it would push out of sight what is due after the help.
  watch(
    () => context.value.status.terminal,
    () => (isCardOpen.value = false),
  )
  return { board, way, isCardOpen }
}

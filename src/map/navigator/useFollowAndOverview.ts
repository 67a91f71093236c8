import { computed, onBeforeUnmount, ref, watch } from 'vue'
import type { LatLonPair } from '@/navigation/route'
import { isNavigating } from '@/shell/root/presence'
import { ONESELF, useMapStage } from '../mapStage'
import { flyToRoute } from './flyToRoute'

const BACK_MS = 3000

interface Steps {
  line: () => readonly LatLonPair[] | undefined
  /** Takes the map to the driver, and goes on with them. */
  locate: () => void
}

/** What the map shows of the road: the driver, or the whole way. Whoever looks around comes back to themselves. */
export function useFollowAndOverview({ line, locate }: Steps) {
  const stage = useMapStage()
  const { map, followed } = stage
  const isOverview = ref(false)
  let timer: ReturnType<typeof setTimeout>

  function pause() {
    clearTimeout(timer)
    if (isNavigating.value) followed.value = null
  }
  function goOnSoon() {
    clearTimeout(timer)
    if (isNavigating.value && followed.value === null) timer = setTimeout(goOn, BACK_MS)
  }
  function goOn() {
    clearTimeout(timer)
    isOverview.value = false
    locate()
  }
  function showWhole() {
    const points = line()
    if (points) flyToRoute(stage, points)
  }
  function setOverview(on: boolean) {
    if (!on) return goOn()
    if (!line()) return
    isOverview.value = true
    pause()
    showWhole()
  }
  const showAgain = () => isOverview.value && showWhole()

  map.on('dragstart', pause)
  map.on('dragend', goOnSoon)
  map.on('resize', showAgain)
  watch(isNavigating, () => {
    clearTimeout(timer)
    isOverview.value = false
  })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    map.off('dragstart', pause)
    map.off('dragend', goOnSoon)
    map.off('resize', showAgain)
  })

  return {
    isOverview,
    isFollowing: computed(() => followed.value === ONESELF),
    pause,
    goOn,
    goOnSoon,
    setOverview,
    /** For the first look at a new route. */
    glance() {
      pause()
      showWhole()
      goOnSoon()
    },
  }
}

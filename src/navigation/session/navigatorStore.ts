import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { neighbours } from '@/server/neighbours'
import { isNavigating } from '@/shell/root/presence'

/** Whether somebody is guided turn by turn, and where to. */
export const useNavigatorStore = defineStore('navigator', () => {
  const destination = shallowRef<LatLon | null>(null)
  const destinationName = shallowRef('')

  function startNavigation(place: LatLon, name: string) {
    destination.value = place
    destinationName.value = name
    isNavigating.value = true
  }
  function stopNavigation() {
    isNavigating.value = false
    destination.value = null
    destinationName.value = ''
  }
  neighbours.accountEndings.push(async () => stopNavigation())

  return { isActive: isNavigating, destination, destinationName, startNavigation, stopNavigation }
})

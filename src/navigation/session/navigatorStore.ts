import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { featureHooks } from '@/server/featureHooks'
import { isNavigating } from '@/shell/root/presence'
import type { DriveDestination } from '../navigator/drive'

/** Where somebody is guided to, turn by turn. */
export const useNavigatorStore = defineStore('navigator', () => {
  const drive = shallowRef<DriveDestination | null>(null)

  function startNavigation(destination: LatLon, name: string, requestId: string | null = null) {
    drive.value = { destination, name, requestId }
    isNavigating.value = true
  }
  function stopNavigation() {
    drive.value = null
    isNavigating.value = false
  }
  featureHooks.accountEndings.push(async () => stopNavigation())

  return {
    isActive: isNavigating,
    drive,
    destination: computed(() => drive.value?.destination ?? null),
    destinationName: computed(() => drive.value?.name ?? ''),
    startNavigation,
    stopNavigation,
  }
})

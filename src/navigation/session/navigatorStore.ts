import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { neighbours } from '@/server/neighbours'
import { isNavigating } from '@/shell/root/presence'
import type { Drive } from '../navigator/drive'

/** Where somebody is guided to, turn by turn. */
export const useNavigatorStore = defineStore('navigator', () => {
  const drive = shallowRef<Drive | null>(null)

  function startNavigation(next: Drive) {
    drive.value = next
    isNavigating.value = true
  }
  function stopNavigation() {
    drive.value = null
    isNavigating.value = false
  }
  neighbours.accountEndings.push(async () => stopNavigation())

  return {
    isActive: isNavigating,
    drive,
    destination: computed(() => drive.value?.destination ?? null),
    destinationName: computed(() => drive.value?.name ?? ''),
    startNavigation,
    stopNavigation,
  }
})

import { ref, watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { reverseGeocode } from '@/location/geocoding/geocodingService'

/** Within so many metres it is still the same town. */
const SAME_TOWN = 1000

/** The town that somebody is in, or else its region; empty as long as nobody knows. */
export function useCurrentTown(getPosition: () => LatLon | null) {
  const town = ref('')
  let asked: LatLon | null = null

  watch(
    getPosition,
    async here => {
      if (!here || (asked && distanceMeters(asked, here) < SAME_TOWN)) return
      asked = here
      const found = await reverseGeocode(here.lat, here.lon)
      if (found) town.value = found.address.city || found.address.region || ''
    },
    { immediate: true },
  )
  return town
}

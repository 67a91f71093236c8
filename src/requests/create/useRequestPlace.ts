import { computed, toRef } from 'vue'
import { distanceKm } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { isRoughFix, type LocationFix } from '@/location/locationFix'
import { isGuessedLocation, isVagueLocation } from '@/location/locationUsagePolicy'
import { useDevicePlace } from './useDevicePlace'
import type { FormMessageState } from './useFormMessage'
import { useGivenPlace, type SaidPlace } from './useGivenPlace'

/** Where the help is needed. */
export interface RequestLocation extends LatLon {
  /** Metres. */
  accuracy: number
  source: string
  /** 0 to 100. */
  confidence: number
  /** Of a place that somebody has given by hand. */
  address?: string
  /** When the device was there. */
  timestamp?: LocationFix['timestamp']
}

/** The place of a new request: found by the device, or given by hand. */
export function useRequestPlace(message: FormMessageState, said: SaidPlace) {
  const mode = toRef(said, 'mode')
  const isByHand = () => mode.value === 'manual'
  const { detected, detection, isImproving, detect, locate } = useDevicePlace(isByHand)
  const { givenPlace, ...byHand } = useGivenPlace(message, said, () => detected.value)

  const place = computed(() => (isByHand() ? givenPlace.value : detected.value))
  const isVague = computed(() => isVagueLocation(place.value))

  /** How far away a place given by hand is, 0 for a near one: it may be of a trouble an hour ago, or in another town. */
  const kilometresAway = computed(() => {
    const device = detected.value
    if (!isByHand() || !place.value || !device || isGuessedLocation(device)) return 0
    const kilometres = distanceKm(device, place.value) - (isRoughFix(device) ? device.accuracy / 1000 : 0)
    return kilometres > 1 ? kilometres : 0
  })

  function chooseMode(chosen: 'auto' | 'manual') {
    message.clear()
    if (chosen === mode.value) return
    mode.value = chosen
    if (chosen === 'auto') void detect()
  }

  const isTyped = computed(() => isByHand() && Object.values(said.typed).some(text => text.trim() !== ''))
  // Whoever comes back to empty fields may be found by now.
  if (!isTyped.value) mode.value = 'auto'

  return {
    ...byHand,
    mode,
    place,
    isVague,
    detected,
    kilometresAway,
    detection,
    isImproving,
    isTyped,
    detect,
    locate,
    chooseMode,
  }
}

export type RequestPlace = ReturnType<typeof useRequestPlace>

import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { interfaceLocale } from '@/lib/texts'
import { useLatest, type Run } from '@/lib/useLatest'
import { geocodeAddress } from '@/location/geocoding/geocodingService'
import { smartGeolocation } from '@/location/smartGeolocation'
import { logger } from '@/server/logger'
import type { FormMessageState } from './useFormMessage'

/** Where the help is needed. */
export interface RequestLocation {
  lat: number
  lon: number
  /** Metres. */
  accuracy: number
  source: string
  /** 0 to 100. */
  confidence: number
  /** Of a place that somebody has given by hand. */
  address?: string
}

const LEAST_CONFIDENCE = 20
const SHORTEST_ADDRESS = 5

/** The place of a new request: found by the device, or given by hand as an address, coordinates or a point on a map. */
export function useRequestPlace({ say, clear }: FormMessageState) {
  const mode = ref<'auto' | 'manual'>('auto')
  const place = shallowRef<RequestLocation | null>(null)
  const detection = ref<'idle' | 'running' | 'failed'>('idle')
  const typed = reactive({ address: '', latitude: '', longitude: '' })
  const locating = useLatest()
  const searching = useLatest()
  const search = shallowRef<Run | null>(null)

  async function detect() {
    const run = locating.start()
    place.value = null
    detection.value = 'running'
    const fix = await smartGeolocation.getLocation()
    if (!run.current) return
    const confidence = Number(fix?.confidence)
    if (!fix || !(confidence >= LEAST_CONFIDENCE)) {
      detection.value = 'failed'
      return
    }
    const { lat, lon, accuracy, source } = fix
    place.value = { lat, lon, accuracy: accuracy ?? 0, source: source || 'gps', confidence }
    detection.value = 'idle'
  }

  function detectIfNeeded() {
    if (mode.value === 'auto' && !place.value && detection.value !== 'running') void detect()
  }

  function chooseMode(chosen: 'auto' | 'manual') {
    clear()
    if (chosen === mode.value) return
    mode.value = chosen
    place.value = null
    if (chosen === 'auto') void detect()
    else locating.end()
  }

  function give(lat: number, lon: number, accuracy: number, address = typed.address.trim()) {
    const coordinates = [lat.toFixed(6), lon.toFixed(6)] as const
    place.value = {
      lat,
      lon,
      accuracy,
      source: 'manual',
      confidence: 80,
      address: address || coordinates.join(', '),
    }
    return coordinates
  }

  /** A place that the person hasn't typed: the fields show it. */
  function show(...found: Parameters<typeof give>) {
    ;[typed.latitude, typed.longitude] = give(...found)
  }

  const typedPoint = computed(() => ({
    lat: readCoordinate(typed.latitude, 90),
    lon: readCoordinate(typed.longitude, 180),
  }))

  /** Says what is wrong; false, for whoever waits for the place. */
  function refuse(...mistake: Parameters<typeof say>) {
    say(...mistake)
    return false
  }

  function applyCoordinates() {
    clear()
    const { lat, lon } = typedPoint.value
    if (lat === null) return refuse('error.latitude')
    if (lon === null) return refuse('error.longitude')
    give(lat, lon, 100)
    return true
  }

  function pickOnMap({ lat, lon }: { lat: number; lon: number }) {
    clear()
    show(lat, lon, 30)
  }

  async function findAddress() {
    clear()
    const address = typed.address.trim()
    if (address.length < SHORTEST_ADDRESS) return refuse('error.addressTooShort')
    const run = (search.value = searching.start())
    try {
      const found = await geocodeAddress(address, interfaceLocale.value)
      if (!run.current) return true
      if (!found) return refuse('error.addressNotFound')
      show(found.lat, found.lon, 80, found.fullName || address)
      return true
    } catch (error) {
      if (!run.current) return true
      logger.warn('The address could not be looked up', error)
      return refuse('error.geocodeUnavailable')
    } finally {
      if (search.value === run) search.value = null
    }
  }

  const isTyped = computed(
    () => mode.value === 'manual' && Object.values(typed).some(text => text.trim() !== ''),
  )
  /** Most people write down where they are and go on, without a press on anything else. */
  function takeTyped() {
    const { lat, lon } = typedPoint.value
    const hasPoint = lat !== null && lon !== null
    return hasPoint || !typed.address.trim() ? applyCoordinates() : findAddress()
  }

  // Whoever types on, or has found another way to say where they are, no longer waits for the address.
  watch([typed, mode, place], () => {
    searching.end()
    search.value = null
  })

  return {
    mode,
    place,
    detection,
    typed,
    typedPoint,
    isTyped,
    takeTyped,
    isSearching: computed(() => search.value !== null),
    detect,
    detectIfNeeded,
    chooseMode,
    applyCoordinates,
    pickOnMap,
    findAddress,
  }
}

export type RequestPlace = ReturnType<typeof useRequestPlace>

/** Degrees with a point or a comma; null for anything that is none. */
function readCoordinate(text: string, limit: number): number | null {
  const degrees = text.trim() ? Number(text.replace(',', '.')) : NaN
  return Math.abs(degrees) <= limit ? degrees : null
}

import { computed, ref, shallowRef, toRefs, watch } from 'vue'
import { distanceKm, distanceMeters } from '@/lib/distanceMeters'
import { listen } from '@/lib/listen'
import { interfaceLocale } from '@/lib/texts'
import { useLatest, type Run } from '@/lib/useLatest'
import { geocodeAddress } from '@/location/geocoding/geocodingService'
import type { LocationFix } from '@/location/locationFix'
import { isGuessedLocation, locationFreshnessRejection } from '@/location/locationUsagePolicy'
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
  /** When the device was there. */
  timestamp?: LocationFix['timestamp']
}

/** A point that somebody has given by hand. */
interface GivenPoint {
  lat: number
  lon: number
  accuracy: number
  /** The address that led to it, as it was typed and in full. */
  found?: { typed: string; full: string }
}

/** What somebody has said themselves of where the help is needed. */
export interface SaidPlace {
  mode: 'auto' | 'manual'
  typed: { address: string; latitude: string; longitude: string }
  given: GivenPoint | null
}

const LEAST_CONFIDENCE = 20
const SHORTEST_ADDRESS = 5
/** Metres. Phones that only tell roughly where they are leave it at some kilometres. */
const ROUGH = 500

/** The place of a new request: found by the device, or given by hand as an address, coordinates or a point on a map. */
export function useRequestPlace({ say, clear }: FormMessageState, said: SaidPlace) {
  const { mode, given } = toRefs(said)
  const { typed } = said
  const detected = shallowRef<RequestLocation | null>(null)
  const detection = ref<'idle' | 'running' | 'failed'>('idle')
  const locating = useLatest()
  const searching = useLatest()
  const search = shallowRef<Run | null>(null)

  const typedPoint = computed(() => ({
    lat: readCoordinate(typed.latitude, 90),
    lon: readCoordinate(typed.longitude, 180),
  }))

  /** By hand it is the point that was given last, as long as the fields still say the same. */
  const place = computed<RequestLocation | null>(() => {
    if (mode.value === 'auto') return detected.value
    const point = given.value
    if (!point || point.lat !== typedPoint.value.lat || point.lon !== typedPoint.value.lon) return null
    const { lat, lon, accuracy, found } = point
    const address = found?.full || typed.address.trim() || `${lat.toFixed(6)}, ${lon.toFixed(6)}`
    return { lat, lon, accuracy, source: 'manual', confidence: 80, address }
  })

  /** Helpers would be sent to a wrong place. */
  const isGuess = computed(() => isRough(place.value))

  /** Where the device is, whatever is given by hand. */
  const here = computed(() => (isRough(detected.value) ? null : detected.value))

  /** How far the device is from a place given by hand: that may be of a trouble an hour ago, or in another town. */
  const kilometresAway = computed(() => {
    if (mode.value === 'auto' || !place.value || !here.value) return 0
    return distanceKm(here.value, place.value)
  })

  async function detect() {
    const run = locating.start()
    detected.value = null
    detection.value = 'running'
    const fix = await smartGeolocation.getLocation()
    if (!run.current) return
    detected.value = readFix(fix)
    detection.value = detected.value ? 'idle' : 'failed'
  }

  /** The car may have gone on since it was located, and the first fix of a phone is often a rough one. */
  async function locate() {
    // Whoever then gives the place by hand isn't asked for the permission once more.
    const hasGivenUp = mode.value === 'manual' && detection.value === 'failed'
    if (hasGivenUp || detection.value === 'running') return
    const known = detected.value
    if (!known) return detect()
    const run = locating.start()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (!run.current) return
    const found = isGuessedLocation(fix) ? null : readFix(fix)
    // Fixes waver also while the car stands.
    const hasLeft = found && distanceMeters(known, found) > found.accuracy
    if (found && (hasLeft || isRough(known))) detected.value = found
    else if (found && found.accuracy <= ROUGH) detected.value = { ...known, timestamp: found.timestamp }
    else if (locationFreshnessRejection(known) === 'stale-location')
      detected.value = { ...known, source: 'cached' }
  }
  listen(document, 'visibilitychange', () => document.hidden || void locate())

  function chooseMode(chosen: 'auto' | 'manual') {
    clear()
    if (chosen === mode.value) return
    mode.value = chosen
    if (chosen === 'auto') void detect()
  }

  /** A point that the person hasn't typed: the fields show it. */
  function show(lat: number, lon: number, more: Pick<GivenPoint, 'accuracy' | 'found'>) {
    typed.latitude = lat.toFixed(6)
    typed.longitude = lon.toFixed(6)
    given.value = { lat: Number(typed.latitude), lon: Number(typed.longitude), ...more }
  }

  // Whoever corrects an address means another place than the one that it has led to.
  watch(
    () => typed.address.trim(),
    address => {
      const found = place.value && given.value?.found
      if (found && found.typed !== address) typed.latitude = typed.longitude = ''
    },
  )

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
    if (!place.value) given.value = { lat, lon, accuracy: 100 }
    return true
  }

  function pickOnMap({ lat, lon }: { lat: number; lon: number }) {
    clear()
    show(lat, lon, { accuracy: 30 })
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
      show(found.lat, found.lon, { accuracy: 80, found: { typed: address, full: found.fullName || address } })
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
  // Whoever comes back to empty fields may be found by now.
  if (!isTyped.value) mode.value = 'auto'

  /** Most people write down where they are and go on, without a press on anything else. */
  function takeTyped() {
    const { lat, lon } = typedPoint.value
    const hasPoint = lat !== null && lon !== null
    return hasPoint || !typed.address.trim() ? applyCoordinates() : findAddress()
  }

  // Whoever types on, or has found another way to say where they are, no longer waits for the address.
  watch([typed, mode, given], () => {
    searching.end()
    search.value = null
  })

  return {
    mode,
    place,
    isGuess,
    here,
    kilometresAway,
    detection,
    typed,
    typedPoint,
    isTyped,
    takeTyped,
    isSearching: computed(() => search.value !== null),
    detect,
    locate,
    chooseMode,
    applyCoordinates,
    pickOnMap,
    findAddress,
  }
}

export type RequestPlace = ReturnType<typeof useRequestPlace>

const isRough = (place: RequestLocation | null) => isGuessedLocation(place) || (place?.accuracy ?? 0) > ROUGH

function readFix(fix: LocationFix | null): RequestLocation | null {
  const confidence = Number(fix?.confidence)
  if (!fix || !(confidence >= LEAST_CONFIDENCE)) return null
  const { lat, lon, accuracy, source, timestamp } = fix
  return { lat, lon, accuracy: accuracy ?? 0, source: source || 'gps', confidence, timestamp }
}

/** Degrees with a point or a comma; null for anything that is none. */
function readCoordinate(text: string, limit: number): number | null {
  const degrees = text.trim() ? Number(text.replace(',', '.')) : NaN
  return Math.abs(degrees) <= limit ? degrees : null
}

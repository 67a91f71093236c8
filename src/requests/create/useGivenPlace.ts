import { computed, shallowRef, watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { formatCoordinates } from '@/lib/formatCoordinates'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { interfaceLocale } from '@/lib/texts'
import { useLatest, type Run } from '@/lib/useLatest'
import type { GeocodeResult } from '@/location/geocoding/geocodeResult'
import { geocodeAddress } from '@/location/geocoding/geocodingService'
import { logger } from '@/server/logger'
import type { FormMessageState } from './useFormMessage'
import type { RequestLocation } from './useRequestPlace'
import {
  readAddress,
  readCoordinates,
  readNumbers,
  readPair,
  readWrittenPlace,
  type MeantPlace,
  type WrittenPlace,
} from './writtenPlace'

/** What somebody has said themselves of where the help is needed. */
export interface SaidPlace {
  mode: 'auto' | 'manual'
  typed: WrittenPlace
  /** The last point that was typed, picked on the map or found by its address. */
  given: Pick<RequestLocation, 'lat' | 'lon' | 'accuracy'> | null
  /** Where the address has led that stands there. The point may have been corrected since. */
  found: GeocodeResult | null
}

/** The place that somebody gives by hand: an address, coordinates or a point on a map. */
export function useGivenPlace({ say, clear }: FormMessageState, said: SaidPlace, near: () => LatLon | null) {
  const { typed } = said
  const typedPoint = computed(() => readNumbers(typed))
  /** To the six digits that the fields show. */
  const isShown = ({ lat, lon }: LatLon) =>
    typedPoint.value.lat?.toFixed(6) === lat.toFixed(6) && typedPoint.value.lon?.toFixed(6) === lon.toFixed(6)

  /** The point that was given last, as long as the fields still say it. */
  const givenPlace = computed<RequestLocation | null>(() => {
    const { given, found } = said
    if (!given || !isShown(given)) return null
    const words = typed.address.trim()
    // Of a long road they say more than its name does: "the 132nd kilometre".
    const isPart = found && isWide(found) && !found.fullName.toLowerCase().includes(words.toLowerCase())
    const address =
      (isPart ? `${words}, ${found.fullName}` : found?.fullName) || words || formatCoordinates(given)
    return { ...given, source: 'manual', confidence: 80, address }
  })

  function give({ lat, lon }: LatLon, accuracy: number) {
    said.given = { lat, lon, accuracy }
    if (!isShown(said.given)) {
      typed.latitude = lat.toFixed(6)
      typed.longitude = lon.toFixed(6)
    }
    // Nobody shall read the address of a place that has been corrected since.
    if (readPair(typed.address) || (said.found && isElsewhere(said.found, said.given))) typed.address = ''
  }
  function giveFound(found: GeocodeResult) {
    said.found = found
    give(found, isWide(found) ? radiusOf(found) : 80)
  }

  // Whoever corrects an address means another place than the one that it has led to.
  watch(
    () => typed.address.trim(),
    address => {
      const hasLedHere = said.found && isShown(said.found)
      if (hasLedHere || readPair(address)) typed.latitude = typed.longitude = ''
      said.found = null
    },
  )

  const lookups = useLatest()
  /** The lookup that somebody waits for. */
  const search = shallowRef<Run | null>(null)
  /** Where an address beside a point leads when that is another place: it may be there to correct the point. */
  const elsewhere = shallowRef<GeocodeResult | null>(null)
  // Whoever types on, or has found another way to say where they are, no longer waits for the address.
  watch([typed, () => said.mode, () => said.given], () => {
    lookups.end()
    search.value = null
    elsewhere.value = null
  })

  /** False when it is no place: then the form says why. */
  async function take(meant: MeantPlace) {
    clear()
    if ('address' in meant) return find(meant.address)
    if ('point' in meant) give(meant.point, 100)
    else say(meant.mistake)
    return 'point' in meant
  }

  async function find(address: string) {
    const run = (search.value = lookups.start())
    try {
      // Most people leave out their town, and every town has such a street.
      const found = await geocodeAddress(address, interfaceLocale.value, near())
      if (!run.current) return true
      if (found) giveFound(found)
      else say('error.addressNotFound')
      return found !== null
    } catch (error) {
      if (!run.current) return true
      logger.warn('The address could not be looked up', error)
      say('error.geocodeUnavailable')
      return false
    } finally {
      if (search.value === run) search.value = null
    }
  }

  async function compareAddress() {
    const { mode, given, found } = said
    const meant = readAddress(typed)
    if (mode === 'auto' || found || !('address' in meant)) return
    const run = lookups.start()
    // Many towns have a street of that name.
    const other = await geocodeAddress(meant.address, interfaceLocale.value, given).catch(() => null)
    // "At the petrol station" says where the point is, and not which of them the geocoder has found.
    const isAddress = other && other.type !== 'amenity'
    if (run.current && isAddress && isElsewhere(other, given!)) elsewhere.value = other
  }

  return {
    typed,
    typedPoint,
    givenPlace,
    elsewhere,
    compareAddress,
    takeAddress: () => giveFound(elsewhere.value!),
    isSearching: computed(() => search.value !== null),
    findAddress: () => take(readAddress(typed)),
    applyCoordinates: () => take(readCoordinates(typed)),
    takeTyped: () => take(readWrittenPlace(typed)),
    pickOnMap(point: LatLon) {
      clear()
      give(point, 30)
    },
  }
}

/** In metres: nobody sees a car from there. */
const FAR = 500

/** A town, or a road without a number. */
const isWide = (found: GeocodeResult) => radiusOf(found) > FAR

/** Never more than a device tells that knows nothing. */
function radiusOf({ boundingbox }: GeocodeResult) {
  const [south, north, west, east] = boundingbox ?? [0, 0, 0, 0]
  return Math.min(distanceMeters({ lat: south, lon: west }, { lat: north, lon: east }) / 2, 100_000)
}

/** Whether a point is more than half a kilometre from what an address stands for, which may be a long street. */
function isElsewhere({ lat, lon, boundingbox }: GeocodeResult, point: LatLon) {
  const [south, north, west, east] = boundingbox ?? [lat, lat, lon, lon]
  const nearest = { lat: limit(point.lat, south, north), lon: limit(point.lon, west, east) }
  return distanceMeters(nearest, point) > FAR
}

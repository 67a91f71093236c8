import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { localStore } from '@/lib/safeStorage'
import { singleFlight } from '@/lib/singleFlight'
import { locationAccess } from '@/location/locationAccess'
import type { LocationFix } from '@/location/locationFix'
import {
  acceptMonotonicTimestamp,
  createPresentationOrderGate,
  getPresentationContext,
  isInPresentationContext,
  readLocationTimestamp,
} from '@/location/locationOrdering'
import { isNativeLocationRuntime, isPersistenceEligibleLocation } from '@/location/locationUsagePolicy'
import type { NativeLocationError } from '@/location/phoneFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { LOCATION_PRIVACY_KEYS } from '@/server/locationPrivacy'
import { onReturn } from '@/shell/root/onReturn'
import { nextStretch, type Stretch } from './ownMotion'
import { troubleOfFailure, troubleOfShownFix, whyNotShown, type LocationTrouble } from './locationTrouble'

/** Without news for so long, a position is asked for. */
const SILENT_MS = 12_000
/** A browser can be asked often; a phone takes its time to listen again. */
const LOOK_MS = isNativeLocationRuntime() ? 15_000 : 5000
/** Nobody gets so far within so short a time. */
const [LEAP_METERS, LEAP_MS] = [5000, 10_000]

/** Leaves on the device where it was last found. */
function leaveNote({ lat, lon, accuracy, source }: LocationFix) {
  const note = { lat, lon, accuracy, source, timestamp: Date.now() }
  localStore.write(LOCATION_PRIVACY_KEYS.lastOnMap, JSON.stringify(note))
}

/** Where this device is, as far as it can be believed, and what is wrong with that. */
export function useOwnPosition() {
  const position = shallowRef<LocationFix | null>(null)
  const stretch = shallowRef<Stretch | null>(null)
  /** Why there is nothing newer to show. */
  const refusal = shallowRef<{ trouble: LocationTrouble; source?: string | null } | null>(null)
  const order = createPresentationOrderGate()
  let newest: number | null = null
  let heardAt = -Infinity

  function refuse(trouble: LocationTrouble | null, source?: string | null) {
    if (trouble) refusal.value = { trouble, source }
  }

  function take(fix: LocationFix) {
    const trouble = whyNotShown(fix)
    if (trouble) return refuse(trouble, fix.source)

    const now = Date.now()
    const { accepted, nextTimestamp } = acceptMonotonicTimestamp({
      candidateTimestamp: readLocationTimestamp(fix),
      lastAcceptedTimestamp: newest,
      nowMs: now,
      allowLocalClockRollback: true,
    })
    // From a rough place to the right one it may be far.
    const leap = LEAP_METERS + (position.value?.accuracy ?? 0)
    const isFar = stretch.value && distanceMeters(stretch.value.to, fix) > leap
    const isLeap = !fix.fromNativePlugin && isFar && Math.abs(now - stretch.value!.since) < LEAP_MS
    if (!accepted || isLeap) return
    if (isInPresentationContext() && !order.shouldDeliverOrder(getPresentationContext())) return

    newest = nextTimestamp
    heardAt = performance.now()
    refusal.value = null
    position.value = fix
    stretch.value = nextStretch(stretch.value, { lat: fix.lat, lon: fix.lon }, fix.isMoving === true)
  }

  const search = singleFlight(async () => {
    const began = performance.now()
    try {
      const fix = await smartGeolocation.getLocation({ throwOnFailure: true, allowCoarseFallback: false })
      if (fix && isPersistenceEligibleLocation(fix)) leaveNote(fix)
      if (heardAt >= began) return
      if (fix) take(fix)
      else refuse('unavailable')
    } catch (failure) {
      refuse(troubleOfFailure(failure as NativeLocationError))
    }
  })

  /** Phones lose their listeners in the background, and browsers say nothing new of a device that stands still. */
  async function lookAgain() {
    // Whoever keeps their position back is asked again only when they want to be found.
    if (!isNativeLocationRuntime()) return void (locationAccess.value === 'open' && search())
    await smartGeolocation.rebindRealtime().catch(() => {})
    await search()
  }

  const timer = setInterval(() => {
    if (document.hidden) return
    const fix = position.value
    const isSilent = performance.now() - heardAt > SILENT_MS
    if (fix && isSilent) refuse(whyNotShown(fix), fix.source)
    if (isSilent && !smartGeolocation.isLocationPermissionDenied()) void lookAgain()
  }, LOOK_MS)
  onReturn(lookAgain)

  const listening = smartGeolocation.subscribeRealtime(take).catch(() => () => {})
  const endHolds = smartGeolocation.subscribeSpoofRadioMotionState(hold => {
    if (order.shouldDeliver(hold)) refuse('radioMotionHold', 'network')
  })
  onScopeDispose(() => {
    clearInterval(timer)
    endHolds()
    void listening.then(end => end())
  })
  void search()

  return {
    position,
    stretch,
    trouble: computed((): LocationTrouble | null => {
      if (!isNativeLocationRuntime() && locationAccess.value !== 'open') return 'permissionDenied'
      return refusal.value?.trouble ?? (position.value && troubleOfShownFix(position.value))
    }),
    /** Where the refused position came from. */
    source: computed(() => refusal.value?.source),

    /** Looks for the person who wants to be found, whatever was refused before. */
    async find() {
      refusal.value = null
      // Whoever listens may hear of it before whoever has asked.
      await Promise.race([search(), new Promise(heard => watch(position, heard, { once: true }))])
      return refusal.value ? null : position.value
    },
  }
}

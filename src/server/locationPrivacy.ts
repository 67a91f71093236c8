import { localStore, sessionStore } from '@/lib/safeStorage'

/** Where somebody has been is nobody's business after them: what features keep of it on the device. */
export const LOCATION_PRIVACY_KEYS = {
  lastFix: 'geo_cache',
  lastOnMap: 'smart_geo_location',
  lastWays: 'geo_ways',
  mapView: 'osm_state',
  personToShow: 'mapTarget',
  showsAllHelpers: 'globalHelpersView',
  /** Of an earlier version. */
  telemetry: 'geo_debug_telemetry',
}

/** A drive that a reload interrupts goes on, as long as its driver stays signed in. */
export const DRIVE_KEYS = {
  session: 'kivrel:navigation-session-snapshot:v1',
  route: 'tarvex_navigation_route_cache_v3',
  awaited: 'kivrel:awaited-places',
  /** Of an earlier version. */
  oldRoute: 'tarvex_cached_route',
}

/** The location services forget the person's position and stop. */
export const LOCATION_PRIVACY_CLEAR_EVENT = 'kivrel:account-location-privacy-clear'
/** The next person is signed in: they may start again. */
export const LOCATION_PRIVACY_RESUME_EVENT = 'kivrel:account-location-privacy-resume'

export function clearLocationPrivacyKeys({ local = true, session = true } = {}) {
  for (const key of Object.values(LOCATION_PRIVACY_KEYS)) {
    if (local) localStore.remove(key)
    if (session) sessionStore.remove(key)
  }
  window.dispatchEvent(new Event(LOCATION_PRIVACY_CLEAR_EVENT))
}

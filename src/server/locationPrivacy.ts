import { localStore, sessionStore } from '@/lib/safeStorage'

/** Where somebody has been is nobody's business after them. */
const LOCATION_PRIVACY_KEYS = [
  'mapTarget',
  'osm_state',
  'geo_debug_telemetry',
  'geo_cache',
  'smart_geo_location',
  'globalHelpersView',
]

/** The location services forget the person's position and stop. */
export const LOCATION_PRIVACY_CLEAR_EVENT = 'kivrel:account-location-privacy-clear'
/** The next person is signed in: they may start again. */
export const LOCATION_PRIVACY_RESUME_EVENT = 'kivrel:account-location-privacy-resume'

export function clearLocationPrivacyKeys({ local = true, session = true } = {}) {
  for (const key of LOCATION_PRIVACY_KEYS) {
    if (local) localStore.remove(key)
    if (session) sessionStore.remove(key)
  }
  window.dispatchEvent(new Event(LOCATION_PRIVACY_CLEAR_EVENT))
}

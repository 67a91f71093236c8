import { shallowRef } from 'vue'
import { smartLocation, type BackgroundLocationPermission } from '@/phone/smartLocation'

type Told = Partial<BackgroundLocationPermission> | null | undefined

/** What an Android phone says of the location in the background. Elsewhere there is no such permission. */
export function normalizeBackgroundLocationPermission(told: Told) {
  if (told?.supported !== true || told.platform !== 'android') {
    return { state: 'unsupported', locationServicesEnabled: null } as const
  }
  const { foregroundGranted, backgroundRequired, backgroundGranted, locationServicesEnabled } = told
  const isGranted = backgroundGranted === true || backgroundRequired !== true
  return {
    state: foregroundGranted !== true ? 'denied' : isGranted ? 'granted' : 'foreground-only',
    /** Null where the phone doesn't say it. */
    locationServicesEnabled: typeof locationServicesEnabled === 'boolean' ? locationServicesEnabled : null,
  } as const
}

/** How it stands on this phone, wherever the profile needs it. */
export const backgroundLocationPermission = shallowRef(normalizeBackgroundLocationPermission(null))

export async function refreshBackgroundLocationPermission() {
  const told = await smartLocation.getBackgroundLocationPermissionStatus()
  backgroundLocationPermission.value = normalizeBackgroundLocationPermission(told)
}

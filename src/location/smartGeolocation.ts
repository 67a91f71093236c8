import type { LocationFix } from './locationFix'

/* Signatures first; the bodies follow within the hour. */

interface LocationRequest {
  throwOnFailure?: boolean
  allowCoarseFallback?: boolean
}

export declare const smartGeolocation: {
  getLocation(request?: LocationRequest): Promise<LocationFix | null>
  getLastPosition(): LocationFix | null
  getState(): { isNative: boolean; nativeReady: boolean }
  isNativeMode(): boolean
  /** Rejects when the phone can't be listened to. */
  subscribeRealtime(hear: (fix: LocationFix) => void): Promise<() => void>
  rebindRealtime(): Promise<boolean>
  isLocationPermissionDenied(): boolean
}

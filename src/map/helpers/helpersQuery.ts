import { parseLatLon } from '@/lib/parseLatLon'
import { localStore } from '@/lib/safeStorage'
import { isNativeLocationRuntime, isServerEligibleOrRadioAnchored } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useAuthStore } from '@/server/auth/authStore'
import { LOCATION_PRIVACY_KEYS } from '@/server/locationPrivacy'
import type { MapStage } from '../mapStage'

const RADIUS = 500

/** Around which place helpers are asked for: where the person is, as far as anybody knows, else what the map shows. */
function placeToAsk({ map, ownPlace }: MapStage) {
  const last = smartGeolocation.getLastPosition()
  const known = last?.source === 'default' ? null : parseLatLon(last?.lat, last?.lon)
  const { lat, lng } = map.getCenter()
  const centre = parseLatLon(lat, lng)
  if (isNativeLocationRuntime()) return (isServerEligibleOrRadioAnchored(last) && known) || centre
  return ownPlace.value ?? known ?? centre
}

/** Only those with a confirmed phone see helpers everywhere. */
export function helpersQuery(stage: MapStage, isGlobal: boolean) {
  const place = placeToAsk(stage)
  const isEverywhere =
    useAuthStore().user?.phone_verified === true &&
    (isGlobal || localStore.read(LOCATION_PRIVACY_KEYS.showsAllHelpers) === 'true')
  return {
    radius: RADIUS,
    include_offline: 'true',
    ...(place && { latitude: place.lat, longitude: place.lon }),
    ...(isEverywhere && { global_view: 'true' }),
  }
}

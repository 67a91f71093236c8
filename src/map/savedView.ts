import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { LOCATION_PRIVACY_KEYS } from '@/server/locationPrivacy'
import type { Map } from 'leaflet'

const KEY = LOCATION_PRIVACY_KEYS.mapView

/** Where the map was left, or null. */
export function readSavedView(): { center: [number, number]; zoom: number } | null {
  const { center, zoom } = asRecord(parseJson(localStore.read(KEY)))
  if (!Array.isArray(center) || ![center[0], center[1], zoom].every(Number.isFinite)) return null
  return Math.abs(center[0]) <= 90 ? { center: [center[0], center[1]], zoom: zoom as number } : null
}

export function saveView(map: Map) {
  const { lat, lng } = map.getCenter()
  localStore.write(KEY, JSON.stringify({ center: [lat, lng], zoom: map.getZoom() }))
}

import type { LatLon } from '@/lib/parseLatLon'
import { sessionStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { readPlace } from '@/location/locationFix'

const REQUEST = 'activeRequestId'
const POSITION = 'focusHelperLocation'

/** The map that opens next shows this request, and flies to its helper. */
export function setRequestToFollow(requestId: string, position?: LatLon) {
  sessionStore.write(REQUEST, requestId)
  if (position) sessionStore.write(POSITION, JSON.stringify(position))
  else sessionStore.remove(POSITION)
}

/** Only once. */
export function takeRequestToFollow() {
  const requestId = sessionStore.read(REQUEST)
  const { lat, lon } = asRecord(parseJson(sessionStore.read(POSITION)))
  sessionStore.remove(REQUEST)
  sessionStore.remove(POSITION)
  return { requestId, position: readPlace(lat, lon) }
}

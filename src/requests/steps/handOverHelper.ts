import type { LatLon } from '@/lib/parseLatLon'
import { sessionStore } from '@/lib/safeStorage'

/** The map that opens next shows this request, and flies to its helper. */
export function handOverHelper(requestId: string, position?: LatLon) {
  sessionStore.write('activeRequestId', requestId)
  if (position) sessionStore.write('focusHelperLocation', JSON.stringify(position))
  else sessionStore.remove('focusHelperLocation')
}

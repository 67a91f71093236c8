import { watch, type Ref } from 'vue'
import type { LocationFix } from '@/location/locationFix'
import { isPreciseLocation } from '@/location/locationUsagePolicy'
import type { NavigationRoute } from '../route'
import {
  clearNavigationRouteCache,
  readNavigationRouteCache,
  writeNavigationRouteCache,
} from '../session/navigationRouteCache'
import {
  clearNavigationSessionSnapshot,
  createNavigationSessionSnapshot,
  readNavigationSessionSnapshot,
  writeNavigationSessionSnapshot,
  type NavigationSessionSnapshot,
} from '../session/navigationSessionSnapshot'
import type { Drive } from './drive'

/** After two hours without it nobody goes on with the drive. */
const REFRESH_MS = 300_000

/** Keeps on the device what somebody needs to go on with their drive after a reload, or after an hour in the pocket. */
export function useSavedDrive(fix: Readonly<Ref<LocationFix | null>>, ownerId: Readonly<Ref<string | null>>) {
  let session: NavigationSessionSnapshot | null = null
  /** Zero until it is on the device. */
  let keptAt = 0

  function forget() {
    session = null
    keptAt = 0
  }
  function clear() {
    forget()
    clearNavigationSessionSnapshot()
    clearNavigationRouteCache()
  }

  /** From the first route on, the drive can be gone on with. */
  function begin({ destination, requestId }: Drive, resumed?: NavigationSessionSnapshot) {
    if (!resumed) clear()
    const owner = ownerId.value
    session = resumed ?? (owner ? createNavigationSessionSnapshot(owner, destination, requestId) : null)
  }

  function refresh() {
    const kept = writeNavigationSessionSnapshot(session!)
    if (!kept) return false
    session = kept
    keptAt = Date.now()
    return true
  }

  /** A route from somewhere around could not be found again from the place where somebody really is. */
  function keepRoute(route: NavigationRoute, { isKept }: { isKept: boolean }) {
    if (!session || session.ownerId !== ownerId.value) return
    if (!isKept && !(isPreciseLocation(fix.value) && writeNavigationRouteCache(session, route))) return
    if (!refresh() && !isKept) clearNavigationRouteCache()
  }

  watch(fix, now => {
    if (keptAt && Date.now() - keptAt >= REFRESH_MS && isPreciseLocation(now)) refresh()
  })

  return {
    begin,
    keepRoute,
    forget,
    clear,
    /** What the signed-in person was doing. */
    read: () => (ownerId.value ? readNavigationSessionSnapshot(ownerId.value) : null),
    readRoute: readNavigationRouteCache,
  }
}

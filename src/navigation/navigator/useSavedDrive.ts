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
import type { DriveDestination } from './drive'

/** After two hours without it nobody goes on with the drive. */
const REFRESH_MS = 300_000

/** A record counts for six hours. Whoever is still being guided by then hasn't forgotten their drive. */
const RENEW_MS = 5 * 3_600_000

/** Keeps on the device what somebody needs to go on with their drive after a reload, or after an hour in the pocket. */
export function useSavedDrive(fix: Readonly<Ref<LocationFix | null>>, ownerId: Readonly<Ref<string | null>>) {
  let drive: DriveDestination | null = null
  /** A route from somewhere around is of no use later: it waits for the first exact position. */
  let newRoute: NavigationRoute | null = null
  let session: NavigationSessionSnapshot | null = null
  let keptAt = 0

  function forget() {
    drive = newRoute = session = null
    keptAt = 0
  }
  function clear() {
    forget()
    clearNavigationSessionSnapshot()
    clearNavigationRouteCache()
  }
  function begin(next: DriveDestination, resumed?: NavigationSessionSnapshot) {
    if (resumed) forget()
    else clear()
    drive = next
    session = resumed ?? null
  }

  function keep() {
    if (!drive || !ownerId.value || !isPreciseLocation(fix.value)) return
    if (newRoute) keepRoute(newRoute)
    else if (session && Math.abs(Date.now() - keptAt) >= REFRESH_MS) keepSession()
  }
  function keepRoute(route: NavigationRoute) {
    newRoute = null
    if (session && Date.now() - session.createdAt > RENEW_MS) session = null
    session ??= createNavigationSessionSnapshot(ownerId.value!, drive!.destination, drive!.requestId)
    if (session && writeNavigationRouteCache(session, route) && !keepSession()) clearNavigationRouteCache()
  }
  function keepSession() {
    const kept = writeNavigationSessionSnapshot(session!)
    if (!kept) return false
    session = kept
    keptAt = Date.now()
    return true
  }
  watch(fix, keep)

  return {
    begin,
    takeRoute(route: NavigationRoute) {
      newRoute = route
      keep()
    },
    forget,
    clear,
    /** What the signed-in person was doing. */
    read: () => (ownerId.value ? readNavigationSessionSnapshot(ownerId.value) : null),
    readRoute: readNavigationRouteCache,
  }
}

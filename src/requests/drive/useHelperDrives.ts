import { reactive, watch, type Ref } from 'vue'
import { distanceKm } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { asRecord, readNumber } from '@/lib/unknown'
import { isForged } from '@/location/isForged'
import { readPlace } from '@/location/locationFix'
import { acceptMonotonicTimestamp, readLocationTimestamp } from '@/location/locationOrdering'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { isBeingHelped } from '../forgotten'
import { isUnderWay, type HelpRequest } from '../helpRequest'

/** How a helper comes nearer. */
export interface TrackedDrive {
  /** From the first estimate or position until the helper has arrived. */
  isShown: boolean
  /** Whole ones, and one at least. Not known before the first position or estimate has brought them. */
  minutes?: number
  km?: number
  /** When the service has last told them. */
  estimatedAt?: number
  /** Where the drive began. */
  startKm: number
  position?: LatLon
  /** When that was heard of. */
  locatedAt?: number
  /** When the helper was there, by their own clock. */
  takenAt: number | null
  source?: string
  /** In metres. */
  accuracy?: number
  /** The last sign of life. */
  updatedAt: number
}

const TIMES = ['timestamp', 'helper_location_updated', 'last_location_updated', 'locationUpdatedAt']
const KM_PER_MINUTE = 40 / 60
/** For so long the estimate of the service holds, which knows the roads. */
const ESTIMATE_MS = 10_000

/** Nobody is there in no time. */
const estimate = (minutes: number) => Math.max(1, Math.round(minutes))

const hasSetOut = (request: HelpRequest) => isUnderWay(request) && request.en_route

/** Where the service has last known the helper of a request. */
function lastPlaceOf({ helper, ...request }: HelpRequest) {
  return {
    ...helper,
    latitude: helper?.last_location_lat ?? request.helper_last_lat,
    longitude: helper?.last_location_lon ?? request.helper_last_lon,
    timestamp: helper?.last_location_updated ?? request.helper_location_updated,
  }
}

/** Positions come by several roads: none may bring back an older one. */
function isNews(drive: TrackedDrive, position: unknown) {
  if (isForged(position)) return false
  const { accepted, nextTimestamp } = acceptMonotonicTimestamp({
    candidateTimestamp: readLocationTimestamp(position, TIMES),
    lastAcceptedTimestamp: drive.takenAt,
    nowMs: Date.now(),
    allowLocalClockRollback: true,
  })
  if (accepted) drive.takenAt = nextTimestamp
  return accepted
}

/** Whoever tells no place stays where they were. */
function locate(drive: TrackedDrive, told: unknown, time = Date.now()) {
  const { latitude, longitude, source, accuracy } = asRecord(told)
  const position = readPlace(latitude, longitude)
  drive.updatedAt = Math.min(Date.now(), time)
  if (!position) return
  Object.assign(drive, {
    position,
    locatedAt: drive.updatedAt,
    source: source ? String(source) : undefined,
    accuracy: Number(accuracy) || undefined,
  })
}

/** Follows the helpers who are on their way, by the id of the request. */
export function useHelperDrives(requests: Readonly<Ref<readonly HelpRequest[]>>) {
  const drives = reactive<Record<string, TrackedDrive>>({})
  const noted = (id: string) =>
    (drives[id] ??= { isShown: false, startKm: 0, takenAt: null, updatedAt: Date.now() })

  /**
   * Takes from the list only what has changed since the list before: for the rest, live events may have told something
   * newer.
   */
  function renew(request: HelpRequest, before?: HelpRequest) {
    const drive = noted(request.id)
    const place = lastPlaceOf(request)
    const known = before && lastPlaceOf(before)
    const isTold = (['latitude', 'longitude', 'timestamp'] as const).some(
      name => place[name] !== known?.[name],
    )
    if (isTold && isNews(drive, place)) {
      const time = readLocationTimestamp(place) ?? undefined
      locate(drive, { ...place, accuracy: request.helper_location_accuracy }, time)
    }
    if (request.notified_helper_arrived) {
      if (!before?.notified_helper_arrived) drive.isShown = false
      return
    }
    const [minutes, km] = [Number(request.en_route_eta), Number(request.en_route_distance)]
    if (minutes > 0 && minutes !== Number(before?.en_route_eta)) {
      Object.assign(drive, { minutes: estimate(minutes), isShown: true, estimatedAt: Date.now() })
    }
    if (km > 0 && km !== Number(before?.en_route_distance)) {
      Object.assign(drive, { km, startKm: Math.max(km, drive.startKm), isShown: true })
    }
  }
  watch(
    requests,
    (rows, before = []) => {
      for (const row of rows.filter(hasSetOut)) {
        const known = before.find(({ id }) => id === row.id)
        renew(row, known)
      }
    },
    { immediate: true },
  )

  const about =
    (hear: (drive: TrackedDrive, event: unknown, request: HelpRequest) => void) => (event: unknown) => {
      const request = requests.value.find(({ id }) => id === helpRequestIdOf(event))
      if (request) hear(noted(request.id), event, request)
    }
  useSocketEvents({
    'helper:location_update': about((drive, event) => {
      if (isForged(event)) return
      if (isNews(drive, event)) {
        locate(drive, event)
        drive.isShown = true
      }
      // On a bad line the position has come by the shorter road long ago, but not how far it still is.
      const { eta_minutes, distance_km } = asRecord(event)
      const [minutes, km] = [readNumber(eta_minutes), readNumber(distance_km)]
      // A position without a distance doesn't mean that the helper is here.
      if (minutes >= 0) Object.assign(drive, { minutes: estimate(minutes), estimatedAt: Date.now() })
      if (km >= 0) drive.km = km
    }),
    /** The same position by a shorter road, and without an estimate. */
    'request_helper:location': about((drive, event, { latitude, longitude }) => {
      if (!isNews(drive, event)) return
      locate(drive, { ...drive, ...asRecord(event) })
      const goal = readPlace(latitude, longitude)
      const isTold = Date.now() - (drive.estimatedAt ?? 0) < ESTIMATE_MS
      if (!goal || !drive.position || isTold) return
      drive.km = distanceKm(drive.position, goal)
      drive.minutes = estimate(drive.km / KM_PER_MINUTE)
    }),
    'helper:heartbeat': about(drive => (drive.updatedAt = Date.now())),
    'helper:arrived': about(drive => (drive.isShown = false)),
  })

  return {
    /** All that is known of the way to a request, also after it. */
    findDrive: (id: string): TrackedDrive | undefined => drives[id],
    /** The drive that is to be shown for a request. */
    driveOf(request: HelpRequest): TrackedDrive | undefined {
      const drive = drives[request.id]
      return request.en_route && isBeingHelped(request) && drive?.isShown ? drive : undefined
    },
  }
}

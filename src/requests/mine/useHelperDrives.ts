import { reactive, watch, type Ref } from 'vue'
import { asRecord } from '@/lib/unknown'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { isUnderWay, type HelpRequest } from '../helpRequest'

/** How a helper comes nearer. */
export interface Drive {
  /** From the first estimate or position until the helper has arrived. */
  isShown: boolean
  /** Not known before the first position or estimate has brought them. */
  minutes?: number
  km?: number
  /** Where the drive began. */
  startKm: number
  position?: { lat: number; lon: number }
  source?: string
  /** In metres. */
  accuracy?: number
  updatedAt: number
}

const pointOf = (latitude: unknown, longitude: unknown) => {
  const [lat, lon] = [Number(latitude), Number(longitude)]
  return lat && lon ? { lat, lon } : undefined
}

const isDriving = (request: HelpRequest) => isUnderWay(request) && request.en_route && request.helper

/** Follows the helpers who are on their way, by the id of the request. */
export function useHelperDrives(requests: Readonly<Ref<readonly HelpRequest[]>>) {
  const drives = reactive<Record<string, Drive>>({})
  const driveOf = (id: string) => (drives[id] ??= { isShown: false, startKm: 0, updatedAt: Date.now() })

  /** Live news are newer than the list, which counts only where it says something new. */
  function renew(request: HelpRequest, before?: HelpRequest) {
    const drive = driveOf(request.id)
    if (request.notified_helper_arrived) {
      if (!before?.notified_helper_arrived) drive.isShown = false
      return
    }
    const [minutes, km] = [Number(request.en_route_eta), Number(request.en_route_distance)]
    if (minutes > 0 && minutes !== Number(before?.en_route_eta)) {
      Object.assign(drive, { minutes, isShown: true })
    }
    if (km > 0 && km !== Number(before?.en_route_distance)) {
      Object.assign(drive, { km, startKm: Math.max(km, drive.startKm), isShown: true })
    }
    const located = request.helper_location_updated
    if (located && located !== before?.helper_location_updated) {
      drive.position = pointOf(request.helper_last_lat, request.helper_last_lon)
      drive.accuracy = Number(request.helper_location_accuracy) || undefined
      drive.updatedAt = Math.min(Date.now(), Date.parse(located))
    }
  }
  watch(
    requests,
    (rows, before = []) =>
      rows.filter(isDriving).forEach(row =>
        renew(
          row,
          before.find(({ id }) => id === row.id),
        ),
      ),
    { immediate: true },
  )

  const knownDrive = (event: unknown) => drives[helpRequestIdOf(event) ?? '']
  useSocketEvents({
    'helper:location_update'(event) {
      const requestId = helpRequestIdOf(event)
      if (!requestId) return
      const drive = driveOf(requestId)
      const { eta_minutes, distance_km, latitude, longitude, source, accuracy } = asRecord(event)
      // A position without a distance doesn't mean that the helper is here.
      if (typeof eta_minutes === 'number') drive.minutes = eta_minutes
      if (typeof distance_km === 'number') drive.km = distance_km
      Object.assign(drive, {
        isShown: true,
        position: pointOf(latitude, longitude),
        source: source ? String(source) : undefined,
        accuracy: Number(accuracy) || undefined,
        updatedAt: Date.now(),
      })
    },
    'helper:heartbeat'(event) {
      const drive = knownDrive(event)
      if (drive) drive.updatedAt = Date.now()
    },
    'helper:arrived'(event) {
      const drive = knownDrive(event)
      if (drive) drive.isShown = false
    },
  })

  /** The drive that is to be shown for a request. */
  return (request: HelpRequest): Drive | undefined => {
    const drive = drives[request.id]
    return isDriving(request) && !request.helper_marked_done && drive?.isShown ? drive : undefined
  }
}

import { watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { withDeadline } from '@/lib/withDeadline'
import { createReachCheck } from './createReachCheck'
import { heedFailure, locationAccess, mayKnowMore, readPermission } from './locationAccess'
import { isRoughFix, isValidLatLon, type LocationFix } from './locationFix'

export const BROWSER_OPTIONS = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 5000 }

/** Metres per second from which somebody is on their way rather than standing. */
const MOVING = 0.5

const isReachable = createReachCheck()

function toFix({ coords, timestamp }: GeolocationPosition): LocationFix | null {
  const { latitude: lat, longitude: lon, accuracy, speed, heading, altitude } = coords
  if (!isValidLatLon(lat, lon) || !isReachable({ lat, lon }, accuracy, timestamp)) return null
  return {
    lat,
    lon,
    accuracy,
    speed,
    // Browsers say NaN while the device stands still.
    heading: Number.isFinite(heading) ? heading : null,
    altitude,
    isMoving: speed === null ? undefined : speed > MOVING,
    timestamp,
    source: 'web',
    confidence: accuracy < 50 ? 90 : accuracy < 100 ? 70 : 50,
    clientPlatform: 'web',
  }
}

/** What runs until it is ended, each with its number at the browser. */
const watches = new Set<{ id: number; begin: () => void }>()
/** Until the browser has told something, the person may still be looking at the question for permission. */
let hasTold = false

/** Where the browser says that the device is, or null. It may be asking the person for permission for long. */
export const measurePosition = (options: PositionOptions) =>
  new Promise<LocationFix | null>(resolve => {
    const { geolocation } = navigator
    if (!geolocation) return resolve(null)
    // As long as any watch runs, browsers have nothing new to tell of a device that stands still.
    const silent = hasTold ? [...watches] : []
    for (const { id } of silent) geolocation.clearWatch(id)
    geolocation.getCurrentPosition(
      position => {
        hasTold = true
        locationAccess.value = 'open'
        const fix = toFix(position)
        // Of a device at rest browsers may tell when it came there. It is there now, or was when it still counted.
        const oldest = Date.now() - (options.maximumAge ?? 0)
        resolve(fix && { ...fix, timestamp: Math.max(fix.timestamp!, oldest) })
      },
      failure => void heedFailure(failure).then(() => resolve(null)),
      options,
    )
    for (const { begin } of silent) begin()
  })

/** So long a phone may take to know its place better. */
export const TO_IMPROVE_MS = 10_000

/** The same, but a phone or tablet gets some more seconds where it knows its place only roughly. */
export async function measureExactly(options: PositionOptions): Promise<LocationFix | null> {
  let best = await measurePosition(options)
  if ((best && !isRoughFix(best)) || !mayKnowMore()) return best
  let end = () => {}
  await withDeadline(
    TO_IMPROVE_MS,
    () =>
      new Promise<void>(found => {
        end = watchPosition(fix => {
          if (!best || fix.accuracy! < best.accuracy!) best = fix
          if (!isRoughFix(fix)) found()
        })
      }),
  ).catch(() => {})
  end()
  return best
}

/** Some people never answer the question. */
const TO_DECIDE_MS = 60_000

/**
 * Whether the browser may tell where it is. It asks whoever hasn't decided yet; whoever has refused is asked again only
 * when they want something that needs it.
 */
export async function requestLocationPermission({ userInitiated = false } = {}): Promise<boolean> {
  const { geolocation } = navigator
  if (!geolocation) return false
  if ((await readPermission()) === 'granted') return true
  if (locationAccess.value !== 'open' && !userInitiated) return false
  const answer = new Promise<boolean>(resolve =>
    geolocation.getCurrentPosition(
      () => {
        locationAccess.value = 'open'
        resolve(true)
      },
      failure => resolve(heedFailure(failure)),
      BROWSER_OPTIONS,
    ),
  )
  return withDeadline(TO_DECIDE_MS, () => answer).catch(() => false)
}

/** Many devices tell no speed, but how far they get within some seconds does. */
function senseMovement() {
  let from: LocationFix | undefined
  let isMoving = false
  return (fix: LocationFix) => {
    from ??= fix
    const metres = distanceMeters(from, fix)
    const seconds = Math.abs(fix.timestamp! - from.timestamp!) / 1000
    const hasLeft = metres > Math.max(from.accuracy!, fix.accuracy!) && metres / seconds > MOVING
    if (hasLeft || seconds >= 10) {
      isMoving = hasLeft
      from = fix
    }
    return isMoving
  }
}

/** Tells every new position until the returned function is called. */
export function watchPosition(hear: (fix: LocationFix) => void): () => void {
  const { geolocation } = navigator
  if (!geolocation) return () => {}
  const isMoving = senseMovement()

  function tell(position: GeolocationPosition) {
    hasTold = true
    const measured = toFix(position)
    if (!measured) return
    const fix: LocationFix = {
      ...measured,
      source: 'web_watch',
      confidence: measured.accuracy! < 50 ? 90 : 70,
      timestamp: Date.now(),
    }
    if (fix.speed === null) fix.isMoving = isMoving(fix)
    hear(fix)
  }

  const mine = {
    id: 0,
    begin() {
      // After most errors a later position may come all the same.
      mine.id = geolocation.watchPosition(tell, heedFailure, BROWSER_OPTIONS)
    },
  }
  mine.begin()
  watches.add(mine)
  return () => {
    watches.delete(mine)
    geolocation.clearWatch(mine.id)
  }
}

// A watch that was refused stays silent for good.
watch(locationAccess, access => {
  if (access !== 'open') return
  for (const { id, begin } of watches) {
    navigator.geolocation.clearWatch(id)
    begin()
  }
})

import { distanceMeters } from '@/lib/distanceMeters'
import { isPlace, type LocationFix } from './locationFix'

export const BROWSER_OPTIONS = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 5000 }

/** Metres per second from which somebody is on their way rather than standing. */
const MOVING = 0.5

function toFix({ coords, timestamp }: GeolocationPosition): LocationFix | null {
  const { latitude: lat, longitude: lon, accuracy, speed, heading, altitude } = coords
  if (!isPlace(lat, lon)) return null
  return {
    lat,
    lon,
    accuracy,
    speed,
    // Browsers say NaN while the device stands still.
    heading: Number.isFinite(heading) ? heading : null,
    altitude,
    isMoving: speed !== null && speed > MOVING,
    timestamp,
    source: 'web',
    confidence: accuracy < 50 ? 90 : accuracy < 100 ? 70 : 50,
    clientPlatform: 'web',
  }
}

/** Where the browser says that the device is, or null. It may be asking the person for permission for long. */
export const measurePosition = (options: PositionOptions) =>
  new Promise<LocationFix | null>(resolve => {
    if (!navigator.geolocation) resolve(null)
    else {
      navigator.geolocation.getCurrentPosition(
        position => resolve(toFix(position)),
        () => resolve(null),
        options,
      )
    }
  })

/** Many devices tell no speed, but two places far enough apart do. */
function hasMoved(from: LocationFix, to: LocationFix) {
  const seconds = (to.timestamp! - from.timestamp!) / 1000
  const metres = distanceMeters(from, to)
  return metres > Math.max(from.accuracy!, to.accuracy!) && metres / seconds > MOVING
}

/** Tells every new position until the returned function is called. */
export function watchPosition(hear: (fix: LocationFix) => void): () => void {
  if (!navigator.geolocation) return () => {}
  let before: LocationFix | undefined

  const watch = navigator.geolocation.watchPosition(
    position => {
      const measured = toFix(position)
      if (!measured) return
      const fix: LocationFix = {
        ...measured,
        source: 'web_watch',
        confidence: measured.accuracy! < 50 ? 90 : 70,
        timestamp: Date.now(),
      }
      if (fix.speed === null && before) fix.isMoving = hasMoved(before, fix)
      before = fix
      hear(fix)
    },
    // A later position may come all the same.
    () => {},
    BROWSER_OPTIONS,
  )
  return () => navigator.geolocation.clearWatch(watch)
}

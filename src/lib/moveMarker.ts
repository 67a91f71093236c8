import { distanceMeters } from './distanceMeters'
import { limit } from './limit'
import type { LatLon } from './parseLatLon'
import { prefersLessMotion } from './prefersLessMotion'

/** Who moves evenly seems to drive; everything else comes to rest gently. */
interface Motion {
  ms: number
  even?: boolean
}

interface LatLng {
  lat: number
  lng: number
}

/** A marker, or whatever else has a place on the map. */
interface Movable {
  getLatLng(): LatLng
  setLatLng(to: [number, number]): unknown
}

const LEAST_METERS = 0.5
const running = new WeakMap<Movable, number>()

const isStill = () => document.hidden || prefersLessMotion()
const toLatLon = ({ lat, lng }: LatLng): LatLon => ({ lat, lon: lng })

/** Moves a marker from where it stands now. A newer move takes over from an older one. */
export function moveMarker(marker: Movable, to: LatLon, { ms, even = false }: Motion) {
  stopMarker(marker)
  const from = toLatLon(marker.getLatLng())
  const place = (part: number) =>
    marker.setLatLng([from.lat + (to.lat - from.lat) * part, from.lon + (to.lon - from.lon) * part])
  if (!(ms > 0) || isStill() || distanceMeters(from, to) < LEAST_METERS) return void place(1)

  const begun = performance.now()
  function step(now: number) {
    const part = limit((now - begun) / ms, 0, 1)
    place(even ? part : 1 - (1 - part) ** 3)
    if (part < 1) running.set(marker, requestAnimationFrame(step))
    else running.delete(marker)
  }
  running.set(marker, requestAnimationFrame(step))
}

/** It stays where it has come to. */
export function stopMarker(marker: Movable) {
  cancelAnimationFrame(running.get(marker) ?? 0)
  running.delete(marker)
}

import type { EaseToOptions, Map } from 'maplibre-gl'
import maplibre from 'maplibre-gl/dist/maplibre-gl-csp.js'
import { shallowRef, watch } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import { turnBetween } from '../geometry'
import { paceOf } from '../navigationPosition'
import type { CameraProps } from './cameraProps'
import { buildNavigationCameraPresentation, cameraAnimation, mapAttitude } from './cameraRules'

interface Motion {
  ms: number
  /** Like somebody who drives, and not coming to rest. */
  even: boolean
}
const inTime = (ms: number): Motion => ({ ms: prefersLessMotion() ? 0 : ms, even: false })

/** How the driver is drawn, and how they come there from where they were. */
export interface DriverMarkerMotion extends Motion {
  place: LatLon
  /** In degrees from north; goes on beyond 360, so that the arrow never turns the long way round. */
  course: number
}

/** How far below the middle the driver is, as a part of the height: what matters lies ahead. */
const BELOW_MIDDLE = 0.28
/** On the right stand the tools, on the left the speed and the button for reports. */
const OVERVIEW_MARGIN = { top: 104, right: 84, bottom: 96, left: 42 }

/** Moves the map along with the driver, or shows the whole route. Returns where the driver is drawn. */
export function useCamera(map: Map, props: CameraProps) {
  const driver = shallowRef<DriverMarkerMotion>()
  let shownAt = 0
  let course: number | null = null
  /** The view that follows the driver. Whoever waits at a light needs no new pictures of it. */
  let followed = ''
  const height = () => map.getContainer().clientHeight

  function move({ ms, even }: Motion, to: EaseToOptions) {
    map.easeTo({ ...to, duration: ms, ...(even && { easing: part => part }), essential: true })
  }

  function drawDriver(place: LatLon, motion: Motion) {
    const drawn = driver.value
    const before = drawn?.course ?? 0
    const turned = before + turnBetween(before, course ?? 0)
    // Whoever is on the way there goes on.
    const isThere = drawn?.place.lat === place.lat && drawn.place.lon === place.lon && turned === before
    if (!isThere) driver.value = { place, course: turned, ...motion }
  }

  function showDriver(isTurned: boolean) {
    const { position, orientation, follow, overview, cameraHold } = props
    const before = followed
    followed = ''
    const shown = position && buildNavigationCameraPresentation(position, orientation, course)
    if (!shown) {
      if (isTurned && !overview) move(inTime(360), mapAttitude(orientation, course))
      return
    }
    course = shown.course
    const time = position.timestamp ?? Date.now()
    const isFirst = !shownAt
    const jumps = isFirst || prefersLessMotion()
    const motion = jumps ? { ms: 0, even: false } : cameraAnimation(time - shownAt, paceOf(position))
    shownAt = time
    drawDriver(shown.point, motion)
    if (overview) return
    const attitude = mapAttitude(orientation, course)
    if ((follow || isFirst) && !cameraHold && shown.allowAutoRecenter) {
      const { lat, lon } = shown.point
      const offset: [number, number] = [0, BELOW_MIDDLE * height()]
      const view: EaseToOptions = { center: [lon, lat], zoom: shown.zoom, offset, ...attitude }
      const wanted = JSON.stringify(view)
      if (wanted !== before) move(motion, view)
      // Otherwise somebody may take the map elsewhere without a word.
      if (follow) followed = wanted
    } else if (isTurned) move(motion, attitude)
  }

  function showRoute() {
    const { routeGeometry, orientation } = props
    if (routeGeometry.length < 2) return
    const bounds = new maplibre.LngLatBounds()
    for (const [lat, lon] of routeGeometry) bounds.extend([lon, lat])
    const { bearing } = mapAttitude(orientation, course)
    const { top, bottom, ...sides } = OVERVIEW_MARGIN
    const most = height() / 4
    const padding = { top: Math.min(top, most), bottom: Math.min(bottom, most), ...sides }
    const view = map.cameraForBounds(bounds, { padding, maxZoom: 16, bearing })
    // There is none when the window is too small. On a tilted map the near end would lie outside.
    if (view) move(inTime(520), { ...view, bearing, pitch: 0 })
  }

  watch(
    [
      () => props.position,
      () => props.orientation,
      () => props.follow,
      () => props.overview,
      () => props.cameraHold,
    ],
    ([, orientation], [, before]) => showDriver(orientation !== before),
    { immediate: true },
  )
  watch(
    [() => props.overview, () => props.routeGeometry, () => props.orientation],
    ([overview]) => overview && showRoute(),
    { immediate: true },
  )
  map.on('resize', () => (props.overview ? showRoute() : showDriver(false)))
  return driver
}

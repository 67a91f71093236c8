import type { EaseToOptions, Map } from 'maplibre-gl'
import { shallowRef, watch } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import { turnBetween } from '../geometry'
import type { CameraProps } from './cameraProps'
import { buildNavigationCameraPresentation, cameraAnimation, mapAttitude } from './cameraRules'

/** How the driver is drawn, and how they come there from where they were. */
export interface DriverMotion {
  place: LatLon
  /** In degrees from north; goes on beyond 360, so that the arrow never turns the long way round. */
  course: number
  ms: number
  even: boolean
}

/** How far below the middle the driver is, as a part of the height: what matters lies ahead. */
const BELOW_MIDDLE = 0.28
/** On the right stand the tools. */
const OVERVIEW_MARGIN = { top: 72, right: 84, bottom: 48, left: 42 }

/** Moves the map along with the driver, or shows the whole route. Returns where the driver is drawn. */
export function useCamera(map: Map, props: CameraProps) {
  const driver = shallowRef<DriverMotion>()
  let shownAt = 0
  let course: number | null = null
  const height = () => map.getContainer().clientHeight

  function move({ ms, even }: { ms: number; even?: boolean }, to: EaseToOptions) {
    map.easeTo({
      ...to,
      duration: prefersLessMotion() ? 0 : ms,
      ...(even && { easing: part => part }),
      essential: true,
    })
  }

  function drawDriver(place: LatLon, motion: { ms: number; even: boolean }) {
    const drawn = driver.value
    const before = drawn?.course ?? 0
    const turned = before + turnBetween(before, course ?? 0)
    // Whoever is on the way there goes on.
    const isThere = drawn?.place.lat === place.lat && drawn.place.lon === place.lon && turned === before
    if (!isThere) driver.value = { place, course: turned, ...motion }
  }

  function showDriver(isTurned: boolean) {
    const { position, orientation, follow, overview, cameraHold } = props
    const shown = position && buildNavigationCameraPresentation(position, orientation, course)
    if (!shown) {
      if (isTurned && !overview) move({ ms: 360 }, mapAttitude(orientation, course))
      return
    }
    course = shown.course
    const time = position.timestamp ?? Date.now()
    const isFirst = !shownAt
    const motion = isFirst ? { ms: 0, even: false } : cameraAnimation(time - shownAt, position.speed)
    shownAt = Math.max(shownAt, time)
    drawDriver(shown.point, motion)
    if (overview) return
    const attitude = mapAttitude(orientation, course)
    if ((follow || isFirst) && !cameraHold && shown.allowAutoRecenter) {
      const { lat, lon } = shown.point
      const offset: [number, number] = [0, BELOW_MIDDLE * height()]
      move(motion, { center: [lon, lat], zoom: shown.zoom, offset, ...attitude })
    } else if (isTurned) move(motion, attitude)
  }

  function showRoute() {
    const { routeGeometry, orientation } = props
    if (routeGeometry.length < 2) return
    const lats = routeGeometry.map(([lat]) => lat)
    const lons = routeGeometry.map(([, lon]) => lon)
    const { bearing, pitch } = mapAttitude(orientation, course)
    const { top, bottom, ...sides } = OVERVIEW_MARGIN
    const most = height() / 4
    const view = map.cameraForBounds(
      [Math.min(...lons), Math.min(...lats), Math.max(...lons), Math.max(...lats)],
      {
        padding: { top: Math.min(top, most), bottom: Math.min(bottom, most), ...sides },
        maxZoom: 16,
        bearing,
      },
    )
    // There is none when the window is too small.
    if (view) move({ ms: 520 }, { ...view, bearing, pitch })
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
  return driver
}

import { distanceMeters } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { useLatest } from '@/lib/useLatest'
import { featureHooks } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { toLineMeters } from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import { createDeadReckoning } from '../progress/deadReckoning'
import { createDeviationCheck } from '../progress/deviation'
import { createRouteMatching } from '../progress/routeMatching'
import type { NavigationRoute } from '../route'
import { buildNavigationRoute, type RoutePicker } from '../routing/buildRoutes'
import { getETA } from '../voice/formats'
import { instructionOf } from '../voice/maneuvers'
import phraseTexts from '../voice/phrases'
import { endSpeech, initVoice, speak } from '../voice/speaker'
import { forgetSpeed, recentSpeed, updateUserSpeed } from '../voice/userSpeed'
import {
  advance,
  announceDueManeuver,
  announceFirstTurn,
  computeGuidanceProgress,
  createGuidance,
  heedCourse,
  summary,
  type Guidance,
} from './guidance'
import type {
  NavigationArrival,
  NavigationCallbacks,
  NavigationUpdate,
  PositionUpdateOptions,
  RebuildReason,
  ResumeOptions,
  RoutingOriginOptions,
  StartOptions,
} from './navigationTypes'
import { isFreshTimestamp, isTrustedOrigin, untrustedOriginError } from './routingOrigin'
import { findSameWay, keepToWay } from './sameWay'

const TRAFFIC_REFRESH = 240_000
/** Slower, in km/h, a course is a guess. */
const DRIVING = 10

/** From one start of the navigation to its end. */
interface Session {
  destination: LatLon
  callbacks: NavigationCallbacks
  /** None until the first route is there. */
  guidance: Guidance | null
  /** The last position that a route may begin at. */
  origin: { place: LatLon; timestamp: number } | null
  hasArrived: boolean
  recalculatedAt: number
  /** The last search for another route found none. */
  hasFailed: boolean
  refreshing?: ReturnType<typeof setInterval>
  firstWords?: ReturnType<typeof setTimeout>
}

let session: Session | null = null
/** Which of several routes the driver has chosen, if they have, and its way as it was from where they were then. */
let chosen: { index: number; way?: NavigationRoute | null } | null = null

const currentGuidance = () => session?.guidance ?? null
const currentRoute = () => currentGuidance()?.route ?? null
/** In km/h, as measured along the route. */
const getPace = () => currentGuidance()?.pace ?? 0
const matchPosition = createRouteMatching(currentRoute)
const deadReckoning = createDeadReckoning(currentRoute, matchPosition, () => {
  const guidance = currentGuidance()
  return guidance ? computeGuidanceProgress(guidance).distanceToManeuver : Infinity
})

/** One route is built at a time. Signing out ends it with the navigation, so no sign-in ends it before. */
const builds = useLatest({ changesSignIn: true })
let building: 'start' | RebuildReason | null = null

/** Null when nothing fits, or when a newer build or the end of the navigation came in between. */
async function build(
  why: typeof building,
  from: LatLon,
  to: LatLon,
  avoidFerries = false,
  choose?: RoutePicker,
) {
  const run = builds.start()
  building = why
  try {
    const route = await buildNavigationRoute(from, to, { avoidFerries, choose, signal: run.signal })
    return run.current ? route : null
  } catch (error) {
    if (run.current) throw error
    return null
  } finally {
    if (run.current) building = null
  }
}

function endSession() {
  clearInterval(session?.refreshing)
  clearTimeout(session?.firstWords)
  session = null
  builds.end()
  building = null
}

function beginSession(destination: LatLon, callbacks: NavigationCallbacks): Session {
  endSession()
  return (session = {
    destination,
    callbacks,
    guidance: null,
    origin: null,
    hasArrived: false,
    recalculatedAt: -Infinity,
    hasFailed: false,
  })
}

/** Remembers a position that routes may begin at, and tells whether it is one. */
function noteOrigin(here: Session, place: LatLon, options: RoutingOriginOptions) {
  if (!isTrustedOrigin(options)) return false
  here.origin = { place, timestamp: options.sampleTimestamp! }
  return true
}

function follow(here: Session, guidance: Guidance) {
  here.guidance = guidance
  here.refreshing ??= setInterval(() => void refreshTraffic(here), TRAFFIC_REFRESH)
}

/** Says how the route begins, behind what is being said of it as a whole. Nobody on the road is told to start. */
function announceStart(here: Session, delay: number, wasDriving = false) {
  const { guidance } = here
  clearTimeout(here.firstWords)
  here.firstWords = setTimeout(() => {
    if (!guidance || here.guidance !== guidance || guidance.stepIndex || guidance.astray) return
    const [first] = guidance.route.steps
    if (wasDriving || recentSpeed(delay)! >= DRIVING) announceFirstTurn(guidance)
    else if (first) void speak(instructionOf(first), { afterwards: true })
  }, delay)
}

const isNowhere = (place: LatLon) => !parseLatLon(place.lat, place.lon)

/** Null when the navigation was ended or begun anew before there was a route. */
async function startNavigation(
  origin: LatLon,
  destination: LatLon,
  callbacks: NavigationCallbacks = {},
  options: StartOptions = {},
): Promise<NavigationRoute | null> {
  if (isNowhere(origin) || isNowhere(destination)) throw new Error('Невалидные координаты')
  const here = beginSession(destination, callbacks)
  try {
    const isRough = options.approximateOrigin && isFreshTimestamp(options.sampleTimestamp)
    if (!isRough && !noteOrigin(here, origin, options)) {
      throw untrustedOriginError('серверного маршрута')
    }
    void initVoice()
    const { way, index = 0 } = chosen ?? {}
    const choose: RoutePicker = routes =>
      way ? keepToWay(way, origin, routes) : (routes[index] ?? routes.at(-1)!)
    const route = await build('start', origin, destination, options.avoidFerries, chosen ? choose : undefined)
    if (session !== here) return null
    if (!route) throw new Error('Не удалось построить маршрут')
    follow(here, createGuidance(route, origin))
    void speak(phraseTexts('routeReady', summary(route)), { forced: true })
    announceStart(here, 2000)
    return route
  } catch (error) {
    if (session !== here) return null
    endSession()
    logger.error('❌ [Nav] Ошибка запуска навигации:', error)
    throw error
  }
}

/** Goes on along a route from before. */
function resumeNavigationFromCachedRoute(
  origin: LatLon,
  destination: LatLon,
  route: NavigationRoute,
  callbacks: NavigationCallbacks = {},
  options: ResumeOptions = {},
): NavigationRoute | null {
  const { currentStepIndex = 0, speedKmh, heading, ...trust } = options
  const lastStep = route.steps.length - 1
  if (isNowhere(origin) || isNowhere(destination) || route.geometry.length < 2 || lastStep < 0) {
    throw new Error('Невалидный сохранённый маршрут')
  }
  const here = beginSession(destination, callbacks)
  if (!isTrustedOrigin(trust)) {
    endSession()
    throw untrustedOriginError('восстановления маршрута')
  }
  follow(here, createGuidance(route, origin, limit(currentStepIndex, 0, lastStep)))
  updatePosition(origin.lat, origin.lon, speedKmh, heading, trust)
  announceStart(here, 1500)
  return session === here ? route : null
}

/** Takes in where the driver is: speed in km/h, if it is known, heading in degrees. Null while there is no route. */
function updatePosition(
  lat: number,
  lon: number,
  speed: number | null = null,
  heading: number | null = null,
  options: PositionUpdateOptions = {},
): NavigationUpdate | NavigationArrival | null {
  const here = session
  const guidance = here?.guidance
  if (!guidance) return null
  const place = { lat, lon }
  deadReckoning.addPositionToHistory(lat, lon, speed ?? 0, heading)
  if (speed) updateUserSpeed(speed)
  noteOrigin(here, place, options)

  const accuracyMeters = deadReckoning.getAccuracy()
  const speedMps = (speed ?? getPace()) / 3.6
  const match = matchPosition(place, { accuracyMeters, speedMps, headingDegrees: heading })
  const isAtEnd = advance(guidance, match)
  if (heading !== null && speed !== null && speed >= DRIVING) heedCourse(guidance, heading)
  const distanceToDestination = distanceMeters(place, here.destination)
  const isThere = isAtEnd && distanceToDestination <= NAV_CONFIG.arrivalDistance
  if (isThere && options.allowArrival !== false) return arrive(here)

  const ahead = computeGuidanceProgress(guidance)
  // A rough position may put whoever is there a little away again.
  if (!here.hasArrived && !guidance.hasLeft && announceDueManeuver(guidance, ahead, here.destination))
    clearTimeout(here.firstWords)
  const eta = getETA(ahead.remainingDuration)
  const update = { ...ahead, eta, distanceToDestination, arrived: false } as const
  here.callbacks.onUpdate?.(update)
  return update
}

/** What must lie ahead by now, where no position comes. It is only shown: nothing is said or decided by it. */
function foresee() {
  const guidance = currentGuidance()
  const meters = deadReckoning.predictPosition()?.alongRoute
  return guidance && meters
    ? computeGuidanceProgress({ ...guidance, driven: guidance.driven + meters })
    : null
}

function arrive(here: Session): NavigationArrival {
  const announced = !here.hasArrived
  here.hasArrived = true
  if (announced) {
    void speak(phraseTexts('arrived'), { forced: true })
    here.callbacks.onArrival?.()
  }
  return { arrived: true, announced }
}

/** Replaces the route by one from where the driver is. Null when there is none; then the old one stays. */
async function rebuild(here: Session, reason: RebuildReason, origin: LatLon, choose?: RoutePicker) {
  try {
    const { avoidFerries } = here.guidance!.route
    const route = await build(reason, origin, here.destination, avoidFerries, choose)
    if (!route) return null
    follow(here, createGuidance(route, origin))
    here.callbacks.onRouteRebuilt?.(route, { reason })
    return route
  } catch (error) {
    logger.warn(`⚠️ [Nav] The route could not be replaced (${reason}):`, error)
    return null
  }
}

/** For a driver who has left the route, or can't follow it. Null when there is no other now. Never rejects. */
async function autoRecalculateRoute(
  lat: number,
  lon: number,
  options: RoutingOriginOptions = {},
  why: 'recalculating' | 'closedAhead' = 'recalculating',
): Promise<NavigationRoute | null> {
  const here = session
  // A road without a network would otherwise hear of it every few seconds.
  if (!here?.guidance || building === 'off_route' || !navigator.onLine) return null
  if (performance.now() - here.recalculatedAt < NAV_CONFIG.recalculateCooldown) return null
  if (!noteOrigin(here, { lat, lon }, options)) return null

  here.recalculatedAt = performance.now()
  // Whoever gets no answer would otherwise hear it with every attempt.
  if (!here.hasFailed) void speak(phraseTexts(why), { forced: true })
  const route = await rebuild(here, 'off_route', { lat, lon })
  here.hasFailed = !route
  if (!route || session !== here) return null
  void speak(phraseTexts('newRoute', summary(route)), { afterwards: true })
  announceStart(here, 2000, true)
  return route
}

/** Whoever has chosen a way is not led off it; everybody else gets the quickest. */
async function refreshTraffic(here: Session) {
  const { origin, guidance } = here
  if (building || !navigator.onLine || !guidance || !isFreshTimestamp(origin?.timestamp)) return
  const { route, driven } = guidance
  const sameWay: RoutePicker = routes => findSameWay(route.geometry, toLineMeters(route, driven), routes)
  await rebuild(here, 'traffic_refresh', origin!.place, chosen ? sameWay : undefined)
}

function stopNavigation() {
  endSession()
  chosen = null
  deadReckoning.forgetPositions()
  forgetSpeed()
  endSpeech()
}

featureHooks.accountEndings.push(async () => stopNavigation())

/** Guides one driver to one place. */
export const navigationService = {
  startNavigation,
  resumeNavigationFromCachedRoute,
  stopNavigation,
  updatePosition,
  updateUserSpeed,
  foresee,
  autoRecalculateRoute,

  /** Keeps to one of the alternatives, also if somebody drives on meanwhile; without `pinned`, to the quickest again. */
  setPreferredRouteIndex(index: number, pinned = true, way?: NavigationRoute | null) {
    if (index >= 0) chosen = pinned ? { index, way } : null
  },

  getIsNavigating: () => currentRoute() !== null,
  getCurrentRoute: currentRoute,
  getPace,

  matchPositionToCurrentRoute: matchPosition,
  checkRouteDeviation: createDeviationCheck(currentGuidance),
  predictPosition: deadReckoning.predictPosition,
  updateGpsSignalData: deadReckoning.updateGpsSignalData,
  getGPSStatus: deadReckoning.getGPSStatus,
}

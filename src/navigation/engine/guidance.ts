import { distanceMeters } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { bearing, pointAlong, toLatLon, toLineMeters, turnBetween } from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import { computeRouteProgress } from '../progress/computeRouteProgress'
import type { FollowedRoute } from '../progress/deviation'
import type { RouteMatch } from '../progress/matchRoutePosition'
import type { NavigationRoute, RouteStep } from '../route'
import { createVoiceMilestoneTracker, maneuverAnnouncementText } from '../voice/announcements'
import { formatDistance, formatDuration, roundDistance } from '../voice/formats'
import { instructionOf } from '../voice/maneuvers'
import { speak } from '../voice/speaker'
import { recentSpeed } from '../voice/userSpeed'

/** The route being driven, and how far. */
export interface Guidance extends FollowedRoute {
  stepIndex: number
  /** Metres that lie behind. */
  driven: number
  whenToSay: ReturnType<typeof createVoiceMilestoneTracker>
  /** Something was said on the way, and not only of the route as a whole. */
  hasSpoken: boolean
  /** How many positions in a row went against the route. */
  astray: number
  /** How many positions in a row lay far behind. */
  behind: number
  /** How fast the driver gets on, in km/h: many devices tell no speed. */
  pace?: number
  placedAt?: number
}

/** In degrees: more than any corner. */
const AGAINST = 120
/** One position alone may be wrong. */
const TURNED_AWAY = 2
/** In metres. */
const FAR_BEHIND = 50
/** After so many positions from there it was the one ahead that was wrong, as after a tunnel. */
const SURELY_BEHIND = 3

export function createGuidance(route: NavigationRoute, builtFrom: LatLon, stepIndex = 0): Guidance {
  return {
    route,
    builtFrom,
    stepIndex,
    driven: route.steps[stepIndex]?.accumulatedDistance ?? 0,
    whenToSay: createVoiceMilestoneTracker(),
    hasSpoken: false,
    astray: 0,
    behind: 0,
  }
}

/** Goes on to where a position belongs on the route. Tells whether that is its end. */
export function advance(guidance: Guidance, match: RouteMatch | null): boolean {
  const { route, stepIndex, driven } = guidance
  const options = { route, match, previousStepIndex: stepIndex, previousRouteProgressMeters: driven }
  const progress = computeRouteProgress(options)
  if (!progress.accepted) return false
  guidance.hasLeft = false
  const isBehind = driven - progress.matchedRouteProgressMeters > FAR_BEHIND
  guidance.behind = isBehind ? guidance.behind + 1 : 0
  const believed = guidance.behind < SURELY_BEHIND ? progress : computeRouteProgress({ route, match })
  if (!believed.accepted) return false
  measurePace(guidance, believed.routeProgressMeters)
  guidance.driven = believed.routeProgressMeters
  guidance.stepIndex = believed.currentStepIndex
  return route.distance - progress.matchedRouteProgressMeters <= NAV_CONFIG.arrivalDistance
}

/** Notes in which direction the driver goes. */
export function heedCourse(guidance: Guidance, course: number) {
  const { geometry } = guidance.route
  const here = toLineMeters(guidance.route, guidance.driven)
  const at = (meters: number) => pointAlong(geometry, here + meters)
  // Whoever comes back to a corner that they have missed may go on from it.
  const isAgainst = [-2, 0].every(from => Math.abs(turnBetween(course, bearing(at(from), at(2)))) > AGAINST)
  guidance.astray = isAgainst ? guidance.astray + 1 : 0
}

function measurePace(guidance: Guidance, driven: number) {
  const now = Date.now()
  const { pace, placedAt = now } = guidance
  guidance.placedAt = now
  if (now === placedAt) return
  const kmh = (Math.max(0, driven - guidance.driven) / (now - placedAt)) * 3600
  guidance.pace = pace === undefined ? kmh : 0.8 * pace + 0.2 * kmh
}

/** Where only the name of the road changes, or behind a ferry, nobody has anything to do. */
const isManeuver = ({ maneuver, mode }: RouteStep) =>
  !/^(new name|notification)/.test(maneuver) || mode === 'ferry'

/** The maneuver ahead. For whoever goes the other way that is to turn round: a planner doesn't know their course. */
function nextStep({ route: { steps }, stepIndex, driven, astray }: Guidance): RouteStep {
  if (astray < TURNED_AWAY) return steps.slice(stepIndex + 1).find(isManeuver) ?? steps.at(-1)!
  return { ...steps[stepIndex]!, maneuver: 'uturn', name: '', lanes: undefined, accumulatedDistance: driven }
}

/** The part of the driving time that lies ahead after so many metres: a motorway is soon behind, and a town isn't. */
function timeAhead({ steps, distance }: NavigationRoute, driven: number) {
  let [all, ahead] = [0, 0]
  for (const step of steps) {
    const rest = limit((step.accumulatedDistance + step.distance - driven) / (step.distance || 1), 0, 1)
    all += step.duration
    ahead += step.duration * rest
  }
  // Some planners tell only how long the whole way takes.
  return all ? ahead / all : 1 - driven / (distance || 1)
}

/** What lies ahead: the next maneuver, and the rest of the way. */
export function computeGuidanceProgress(guidance: Guidance) {
  const { route, driven, hasLeft } = guidance
  const { steps, distance, duration } = route
  const currentStep = nextStep(guidance)
  const remainingDistance = distance - driven
  const remainingDuration = duration * timeAhead(route, driven)
  return {
    currentStep,
    currentStepIndex: currentStep.index,
    totalSteps: steps.length,
    hasLeft,
    distanceToManeuver: Math.max(0, currentStep.accumulatedDistance - driven),
    remainingDistance,
    remainingDuration,
  }
}

/** Says the next maneuver when it is time. Tells whether it was. */
export function announceDueManeuver(
  guidance: Guidance,
  {
    currentStep,
    currentStepIndex,
    totalSteps,
    distanceToManeuver,
  }: ReturnType<typeof computeGuidanceProgress>,
  destination: LatLon,
): boolean {
  const instruction = instructionOf(currentStep)
  if (guidance.stepIndex === totalSteps - 1 || !instruction) return false
  const isLast = currentStepIndex === totalSteps - 1
  const { arrivalDistance } = NAV_CONFIG
  const speed = recentSpeed(15_000) ?? guidance.pace ?? 0
  const when = guidance.whenToSay(
    currentStepIndex,
    distanceToManeuver,
    speed,
    isLast ? arrivalDistance : undefined,
  )
  if (!when) return false
  // The arrival says it itself, unless the destination lies away from the road.
  const end = toLatLon(guidance.route.geometry.at(-1)!)
  if (when === 'now' && isLast && distanceMeters(end, destination) <= arrivalDistance) return false
  if (when === 'now') void speak(instruction, { forced: true })
  // The last turn may still be told, or trouble on the road. The route as a whole matters less.
  else
    void speak(maneuverAnnouncementText(distanceToManeuver, currentStep), { afterwards: guidance.hasSpoken })
  guidance.hasSpoken = true
  return true
}

/** Says where a new route leads next, where that is too near for the announcements that come with time. */
export function announceFirstTurn(guidance: Guidance) {
  const { currentStep, distanceToManeuver } = computeGuidanceProgress(guidance)
  const meters = roundDistance(distanceToManeuver)
  if (meters < 100 || meters > 500) return
  void speak(maneuverAnnouncementText(meters, currentStep), { afterwards: true })
  guidance.hasSpoken = true
}

/** A route in two figures, as they are said. */
export const summary = ({ distance, duration }: NavigationRoute) => ({
  distance: formatDistance(distance),
  duration: formatDuration(duration),
})

import type { LatLon } from '@/lib/parseLatLon'
import { NAV_CONFIG } from '../navConfig'
import { computeRouteProgress } from '../progress/computeRouteProgress'
import type { FollowedRoute } from '../progress/deviation'
import type { RouteMatch } from '../progress/matchRoutePosition'
import type { NavigationRoute } from '../route'
import { announceManeuver, createVoiceMilestoneTracker } from '../voice/announcements'
import { formatDistance, formatDuration, getETA } from '../voice/formats'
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
  /** How fast the driver gets on, in km/h: many devices tell no speed. */
  pace?: number
  placedAt?: number
}

export function beginGuidance(route: NavigationRoute, builtFrom: LatLon, stepIndex = 0): Guidance {
  const driven = route.steps[stepIndex]?.accumulatedDistance ?? 0
  return { route, builtFrom, stepIndex, driven, whenToSay: createVoiceMilestoneTracker(), hasSpoken: false }
}

/** Goes on to where a position belongs on the route. Tells whether that is its end. */
export function advance(guidance: Guidance, match: RouteMatch | null): boolean {
  const { route, stepIndex, driven } = guidance
  const options = { route, match, previousStepIndex: stepIndex, previousRouteProgressMeters: driven }
  const progress = computeRouteProgress(options)
  if (!progress.accepted) return false
  measurePace(guidance, progress.routeProgressMeters)
  guidance.driven = progress.routeProgressMeters
  guidance.stepIndex = progress.currentStepIndex
  return route.distance - progress.matchedRouteProgressMeters <= NAV_CONFIG.arrivalDistance
}

function measurePace(guidance: Guidance, driven: number) {
  const now = Date.now()
  const { pace, placedAt = now } = guidance
  guidance.placedAt = now
  if (now === placedAt) return
  const kmh = ((driven - guidance.driven) / (now - placedAt)) * 3600
  guidance.pace = pace === undefined ? kmh : 0.7 * pace + 0.3 * kmh
}

/** What lies ahead: the next maneuver, and the rest of the way. */
export function lookAhead({ route, stepIndex, driven }: Guidance) {
  const { steps, distance, duration } = route
  const currentStepIndex = Math.min(stepIndex + 1, steps.length - 1)
  const currentStep = steps[currentStepIndex]!
  const remainingDistance = distance - driven
  const remainingDuration = distance && (duration * remainingDistance) / distance
  return {
    currentStep,
    currentStepIndex,
    totalSteps: steps.length,
    distanceToManeuver: Math.max(0, currentStep.accumulatedDistance - driven),
    remainingDistance,
    remainingDuration,
    eta: getETA(remainingDuration),
  }
}

/** Says the next maneuver when it is time. Tells whether it was. */
export function announceAhead(
  guidance: Guidance,
  { currentStep, currentStepIndex, totalSteps, distanceToManeuver }: ReturnType<typeof lookAhead>,
): boolean {
  const instruction = instructionOf(currentStep)
  if (currentStepIndex === guidance.stepIndex || !instruction) return false
  // Nobody is there before, and then the arrival says it itself, unless the destination lies away from the road.
  const within = currentStepIndex === totalSteps - 1 ? NAV_CONFIG.arrivalDistance : undefined
  const speed = recentSpeed(15_000) ?? guidance.pace ?? 0
  const when = guidance.whenToSay(currentStepIndex, distanceToManeuver, speed, within)
  if (!when) return false
  if (when === 'now') void speak(instruction, { forced: true })
  // The last turn may still be told, or trouble on the road. The route as a whole matters less.
  else void speak(announceManeuver(when, instruction), { afterwards: guidance.hasSpoken })
  guidance.hasSpoken = true
  return true
}

/** A route in two figures, as they are said. */
export const summary = ({ distance, duration }: NavigationRoute) => ({
  distance: formatDistance(distance),
  duration: formatDuration(duration),
})

import type { LatLon } from '@/lib/parseLatLon'
import { NAV_CONFIG } from '../navConfig'
import { computeRouteProgress } from '../progress/computeRouteProgress'
import type { FollowedRoute } from '../progress/deviation'
import type { RouteMatch } from '../progress/matchRoutePosition'
import type { NavigationRoute } from '../route'
import { announceManeuver, createVoiceMilestoneTracker } from '../voice/announcements'
import { formatDistance, formatDuration, getETA } from '../voice/formats'
import { speak } from '../voice/speaker'
import { recentSpeed } from '../voice/userSpeed'

/** The route being driven, and how far. */
export interface Guidance extends FollowedRoute {
  stepIndex: number
  /** Metres that lie behind. */
  driven: number
  whenToSay: ReturnType<typeof createVoiceMilestoneTracker>
}

export function beginGuidance(route: NavigationRoute, builtFrom: LatLon, stepIndex = 0): Guidance {
  const driven = route.steps[stepIndex]?.accumulatedDistance ?? 0
  return { route, builtFrom, stepIndex, driven, whenToSay: createVoiceMilestoneTracker() }
}

/** Goes on to where a position belongs on the route. Tells whether that is its end. */
export function advance(guidance: Guidance, match: RouteMatch | null): boolean {
  const { route, stepIndex, driven } = guidance
  const options = { route, match, previousStepIndex: stepIndex, previousRouteProgressMeters: driven }
  const progress = computeRouteProgress(options)
  if (!progress.accepted) return false
  guidance.driven = progress.routeProgressMeters
  guidance.stepIndex = progress.currentStepIndex
  return route.distance - progress.matchedRouteProgressMeters <= NAV_CONFIG.arrivalDistance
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
  { stepIndex, whenToSay }: Guidance,
  { currentStep, currentStepIndex, totalSteps, distanceToManeuver }: ReturnType<typeof lookAhead>,
): boolean {
  const { instruction } = currentStep
  if (currentStepIndex === stepIndex || !instruction) return false
  // Nobody is there before, and then the arrival says it itself, unless the destination lies away from the road.
  const within = currentStepIndex === totalSteps - 1 ? NAV_CONFIG.arrivalDistance : undefined
  const when = whenToSay(currentStepIndex, distanceToManeuver, recentSpeed(15_000) ?? 0, within)
  if (when === 'now') void speak(instruction, { forced: true })
  else if (when) void speak(announceManeuver(when, instruction))
  return when !== null
}

/** A route in two figures, as they are said. */
export const summary = ({ distance, duration }: NavigationRoute) => ({
  distance: formatDistance(distance),
  duration: formatDuration(duration),
})

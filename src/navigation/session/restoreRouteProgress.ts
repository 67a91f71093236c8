import { lengthsAlong, metersUpTo } from '../geometry'
import type { NavigationPosition } from '../navigationPosition'
import { matchRoutePosition } from '../progress/matchRoutePosition'
import type { NavigationRoute } from '../route'

/** Metres: a rougher position may belong to the next street, and one further away does. */
const NEAR = 50

/** Where somebody can go on with a kept route from here; null when they are no longer on it. */
export function restoreRouteProgress(
  { geometry, distance, steps }: NavigationRoute,
  { lat, lon, accuracy, speed, heading }: NavigationPosition,
): { currentStepIndex: number } | null {
  if (!accuracy || !(accuracy > 0 && accuracy <= NEAR)) return null
  const match = matchRoutePosition({
    ...{ lat, lon, geometry, maxDistanceMeters: NEAR },
    ...{ accuracyMeters: accuracy, speedMps: speed, headingDegrees: heading },
  })
  if (!match.matched) return null
  const part =
    metersUpTo(geometry, match.segmentIndex, match.segmentProgress) / lengthsAlong(geometry).at(-1)!
  const begun = steps.filter(step => step.accumulatedDistance <= part * distance)
  return { currentStepIndex: Math.max(0, begun.length - 1) }
}

import { getAuthToken } from '@/server/auth/authStorage'
import { readTokenExpiry } from '@/server/auth/tokens'
import { guidedTo } from '@/shell/root/presence'
import { isOver, isUnderWay, type HelpRequest } from './helpRequest'

/* People forget to say that a help has ended. */

const LONGEST_HELP_MS = 6 * 3_600_000

/** The service takes no token that has ended: a clock that is fast by a day can't tell how old a help is. */
const latestNow = () => Math.min(Date.now(), readTokenExpiry(getAuthToken()) ?? Infinity)

/** Since when the two have been at it. */
export const beganAt = (request: HelpRequest) =>
  (request.en_route && request.en_route_started_at) || request.updated_at

/**
 * The two have long met or parted, though nobody has said so: nobody waits there, and nobody is coming. Whoever asked
 * yesterday may have found their helper only now, and whoever is guided there hasn't forgotten it.
 */
export function isForgotten(request: HelpRequest) {
  if (!isUnderWay(request) || request.id === guidedTo.value) return false
  return latestNow() - Date.parse(beganAt(request) ?? '') > LONGEST_HELP_MS
}

/** The helper still has something to do. */
export const isBeingHelped = (request: HelpRequest) =>
  isUnderWay(request) && !request.helper_marked_done && !isForgotten(request)

/** Its author still needs somebody, or waits for them. */
export const isWaitedFor = (request: HelpRequest) =>
  isUnderWay(request) ? isBeingHelped(request) : !isOver(request)

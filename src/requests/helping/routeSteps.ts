import type { ActiveRequestIntent } from '@/location/activeRequest'
import { backgroundLocation } from '@/location/backgroundLocation'
import { locationAccess } from '@/location/locationAccess'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { hasHelperArrived, isOver, stageOf, type HelpRequest } from '../helpRequest'
import { readHelpRequest } from '../helpRequestContract'
import { classifyRouteMutationTracking } from '../requestTracking'
import { byTurn } from '../turn'
import t from './helpingTexts'
import { parseDone, parseStartRouteReply, type MyResponse } from './myResponsesContract'

/** An accepted help that is over, whichever way. */
export const hasEnded = ({ status, helpRequest }: MyResponse) => status === 'accepted' && isOver(helpRequest)

/** What the helper does next; null while it is somebody else's turn. */
export function nextStep(response: MyResponse): RouteStep | null {
  if (response.status !== 'accepted' || hasEnded(response)) return null
  const steps = { chosen: 'onMyWay', driving: 'arrived', arrived: 'workDone', done: null } as const
  return steps[stageOf(response.helpRequest)]
}

/** The helper is on the way. */
export const isDriving = (response: MyResponse) => nextStep(response) === 'arrived'

export type HelperStep = RouteStep | 'confirmPayment' | 'rate'

/** All that the helper can do now about an offer. */
export function stepsFor(response: MyResponse): HelperStep[] {
  const { status, helpRequest, pendingPaymentId, payment_confirmed } = response
  const canRate = status === 'accepted' && helpRequest.status === 'completed'
  return [
    nextStep(response) ?? [],
    pendingPaymentId && !payment_confirmed ? ('confirmPayment' as const) : [],
    canRate && helpRequest.userHasRated === false ? ('rate' as const) : [],
  ].flat()
}
/** What an offer waits for from its helper; null while it is somebody else's turn. */
export const dueStep = (response: MyResponse): HelperStep | null => stepsFor(response)[0] ?? null

export const responsesByTurn = (responses: readonly MyResponse[]) =>
  byTurn(responses, response => response.status === 'accepted' && !hasEnded(response), dueStep)

const AN_HOUR = 3_600_000

/** A requester has had an hour to answer: the helper may be free again. */
export const isWithdrawable = ({ status, created_at }: MyResponse, now: number) =>
  status === 'pending' && (!created_at || now - Date.parse(created_at) >= AN_HOUR)

export type RouteStep = keyof typeof routeSteps

/** Whether nobody has to see any more where the helper is. */
export async function hasDriveEnded(requestId: string) {
  const request = readHelpRequest(await apiService.getHelpRequest(requestId))
  return isOver(request) || hasHelperArrived(request)
}

const ownToken = () => useAuthStore().token ?? ''

/** From here on nobody needs to see where the helper is. */
const report =
  (endpoint: 'reportArrival' | 'reportWorkDone', change: Partial<HelpRequest>) =>
  async (requestId: string) => {
    parseDone(await apiService[endpoint](requestId, ownToken()))
    await backgroundLocation.clearActiveRequest({ expectedRequestId: requestId })
    return change
  }

/** Each takes the step at the service, and gives what has changed about the request. */
const routeSteps = {
  onMyWay: startRoute,
  arrived: report('reportArrival', { notified_helper_arrived: true }),
  workDone: report('reportWorkDone', { helper_marked_done: true }),
}

/**
 * A step is sent under the sign-in that it was begun with, and its call renews nothing. Refused only because the token
 * has run out, it is taken again once that same sign-in has a new one.
 */
export async function takeRouteStep(step: RouteStep, requestId: string) {
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  try {
    return await routeSteps[step](requestId)
  } catch (error) {
    if (statusOf(error) !== 401 || !auth.isAuthSessionCurrent(session)) throw error
    const renewed = await auth.replaceRefusedToken(session.authToken)
    if (!renewed || !auth.isAuthSessionCurrent(session)) throw error
    return routeSteps[step](requestId)
  }
}

/**
 * The helper's position is on its way before the service hears of the drive: a requester who is told "on the way"
 * sees where. It is taken back only when the service surely has no drive.
 */
async function startRoute(requestId: string) {
  const intent = backgroundLocation.reserveActiveRequestIntent(requestId)
  let dispatched = false
  let responseResolved = false
  try {
    await sendPosition(requestId, intent)
    dispatched = true
    const reply = await apiService.startRoute(requestId, ownToken())
    responseResolved = true
    return { en_route: true, ...parseStartRouteReply(reply) }
  } catch (error) {
    const { rollbackAllowed } = classifyRouteMutationTracking({ dispatched, responseResolved, error })
    if (rollbackAllowed) {
      await backgroundLocation.clearActiveRequest({ expectedRequestId: requestId, expectedIntent: intent })
      // Also when the request has ended while the person was still asked for their position.
      backgroundLocation.cancelActiveRequestIntent(intent)
    }
    throw error
  }
}

async function sendPosition(requestId: string, intent: ActiveRequestIntent) {
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  const check = ({ success, superseded }: { success?: boolean; superseded?: boolean }) => {
    // Another drive has been started since, or another person has signed in.
    const isGivenUp =
      superseded ||
      !auth.isAuthSessionCurrent(session) ||
      (success && !backgroundLocation.isActiveRequestIntentCurrent(intent))
    // Beside the button they read how to allow their position.
    const isRefused = !success && locationAccess.value !== 'open'
    if (isGivenUp || isRefused) throw new DOMException('The drive was given up', 'AbortError')
    if (!success) throw createHttpError(200, { message: t('locationStartError') })
  }
  const userInitiated = true
  check(await backgroundLocation.start({ userInitiated }))
  const drive = { intent, hasEnded: hasDriveEnded, userInitiated }
  check(await backgroundLocation.ensureActiveRequest(requestId, drive))
  check({ success: backgroundLocation.isLocationSessionReady(auth.token) })
}

/** After a reload of the page, or a lost reply, a drive may go on without the position of its helper. */
export async function resumePositions(requestId: string) {
  if (backgroundLocation.getActiveRequestId()) return
  const intent = backgroundLocation.reserveRestoredActiveRequestIntent(requestId)
  if (!intent) return
  const binding = backgroundLocation.ensureActiveRequest(requestId, { intent, hasEnded: hasDriveEnded })
  const bound = await binding.catch(() => null)
  if (!bound?.success) backgroundLocation.cancelActiveRequestIntent(intent)
}

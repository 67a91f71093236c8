import { backgroundLocation } from '@/location/backgroundLocation'
import { classifyRouteMutationTracking } from '@/location/requestTracking'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import type { HelpRequest } from '../records'
import t from './helpingTexts'
import { parseDone, parseStartRouteReply, type MyResponse } from './myResponsesContract'

const ENDED = ['completed', 'cancelled', 'expired']
/** An accepted help that is over, whichever way. */
export const hasEnded = ({ status, helpRequest }: MyResponse) =>
  status === 'accepted' && ENDED.includes(helpRequest.status)

/** What the helper does next; null while it is somebody else's turn. */
export function nextStep(response: MyResponse): RouteStep | null {
  const { status, helpRequest: request } = response
  if (status !== 'accepted' || hasEnded(response) || request.helper_marked_done) return null
  if (request.notified_helper_arrived) return 'workDone'
  return request.en_route ? 'arrived' : 'onMyWay'
}

const AN_HOUR = 3_600_000

/** A requester has had an hour to answer: the helper may be free again. */
export const isWithdrawable = ({ status, created_at }: MyResponse, now: number) =>
  status === 'pending' && (!created_at || now - Date.parse(created_at) >= AN_HOUR)

export type RouteStep = keyof typeof routeSteps

/** Each takes the step at the service, and gives what has changed about the request. */
export const routeSteps = {
  onMyWay: startRoute,
  async arrived(requestId: string) {
    parseDone(await apiService.reportArrival(requestId, ownToken()))
    await backgroundLocation.clearActiveRequest({ expectedRequestId: requestId })
    return { notified_helper_arrived: true }
  },
  async workDone(requestId: string) {
    parseDone(await apiService.reportWorkDone(requestId, ownToken()))
    await backgroundLocation.clearActiveRequest({ expectedRequestId: requestId })
    return { helper_marked_done: true }
  },
} satisfies Record<string, (requestId: string) => Promise<Partial<HelpRequest>>>

const ownToken = () => useAuthStore().token ?? ''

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
    }
    throw error
  }
}

type Intent = ReturnType<typeof backgroundLocation.reserveActiveRequestIntent>

async function sendPosition(requestId: string, intent: Intent) {
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  /** Another drive may have been started since, or another person have signed in. */
  const goOnOnlyIf = (succeeded: boolean | undefined) => {
    const isWanted =
      auth.isAuthSessionCurrent(session) && backgroundLocation.isActiveRequestIntentCurrent(intent)
    if (!isWanted) throw new DOMException('The drive was given up', 'AbortError')
    if (!succeeded) throw createHttpError(200, { message: t('locationStartError') })
  }
  const options = { userInitiated: true }
  goOnOnlyIf((await backgroundLocation.start(options)).success)
  goOnOnlyIf((await backgroundLocation.ensureActiveRequest(requestId, { intent, ...options })).success)
  goOnOnlyIf(backgroundLocation.isLocationSessionReady(auth.token))
}

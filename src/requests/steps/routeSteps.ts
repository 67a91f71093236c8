import { backgroundLocation } from '@/location/backgroundLocation'
import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { refusalIn } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import type { HelpRequest } from '../helpRequest'
import helpingTexts from '../helping/helpingTexts'
import { assertSuccess, parseStartRouteReply } from '../helping/myResponsesContract'
import { checkDriveEnded } from './endOfHelp'
import { locateDriveStart, setOutWithTracking } from './ownDrive'

export type RouteStep = keyof typeof routeSteps

const ownToken = () => useAuthStore().token ?? ''

async function startRoute(requestId: string) {
  const reply = await setOutWithTracking(
    requestId,
    async () => () => apiService.startRoute(requestId, ownToken()),
  )
  return { en_route: true, ...parseStartRouteReply(reply) }
}

const stopSending = (requestId: string) =>
  backgroundLocation.clearActiveRequest({ expectedRequestId: requestId })

/** From here on nobody needs to see where the helper is, also when only the reply is lost. */
const report =
  (endpoint: 'reportArrival' | 'reportWorkDone', change: Partial<HelpRequest>) =>
  async (requestId: string) => {
    try {
      assertSuccess(await apiService[endpoint](requestId, ownToken()))
    } catch (failure) {
      const stopIfOver = async () => (await checkDriveEnded(requestId)) && stopSending(requestId)
      void stopIfOver().catch(() => {})
      throw failure
    }
    await stopSending(requestId)
    return change
  }

/** Each takes the step at the service, and gives what has changed about the request. */
const routeSteps = {
  onMyWay: startRoute,
  arrived: report('reportArrival', { notified_helper_arrived: true }),
  workDone: report('reportWorkDone', { helper_marked_done: true }),
}

export const takeRouteStep = (step: RouteStep, requestId: string) =>
  underOneSignIn<Partial<HelpRequest>>(() => routeSteps[step](requestId))

/** Also tells from where the helper sets out, and gives the first estimate. */
export const startFromHere = (requestId: string) =>
  underOneSignIn(async () => {
    const prepare = async () => {
      const start = await locateDriveStart()
      return () =>
        start
          ? apiService.startEnRoute(requestId, start, { authToken: ownToken() })
          : apiService.startRoute(requestId, ownToken())
    }
    const reply = asRecord(await setOutWithTracking(requestId, prepare, helpingTexts('locationUnconfirmed')))
    const refusal = refusalIn(reply) ?? (reply.success !== true && reply)
    // The service's own words come first.
    if (refusal) throw createHttpError(200, { error: helpingTexts('driveUnconfirmed'), ...refusal })
    const { en_route_started_at: timestamp, ...started } = asRecord(reply.data)
    return { timestamp, ...started }
  })

/**
 * A step is sent under the sign-in that it was begun with, and its call renews nothing. Refused only because the token
 * has run out, it is taken again once that same sign-in has a new one.
 */
async function underOneSignIn<Result>(take: () => Promise<Result>) {
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  try {
    return await take()
  } catch (error) {
    if (statusOf(error) !== 401 || !auth.isAuthSessionCurrent(session)) throw error
    const renewed = await auth.replaceRefusedToken(session.authToken)
    if (!renewed || !auth.isAuthSessionCurrent(session)) throw error
    return take()
  }
}

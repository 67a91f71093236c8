import { codedError } from '@/lib/codedError'
import type { RoutingOriginOptions } from './navigationTypes'

const FRESH = 30_000
const FRESH_FROM_RADIO = 120_000

/** Whether something measured then is no older than so many milliseconds. The clocks may differ a little. */
export function isFreshTimestamp(timestamp = NaN, most = FRESH) {
  const age = Date.now() - timestamp
  return age >= -FRESH && age <= most
}

/** Whether routes may begin at a position. */
export const isTrustedOrigin = ({ allowRouteRefresh, sampleTimestamp, radioOrigin }: RoutingOriginOptions) =>
  allowRouteRefresh === true && isFreshTimestamp(sampleTimestamp, radioOrigin ? FRESH_FROM_RADIO : FRESH)

/** `purpose` in Russian. */
export const untrustedOriginError = (purpose: string) =>
  codedError('NAV_ROUTING_AUTHORITY_REQUIRED', `Недостаточно доверенных данных для ${purpose}`)

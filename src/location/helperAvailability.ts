import { asRecord } from '@/lib/records'
import type { LocationDeliveryDemand, LocationStart, LocationStop } from '@/server/neighbours'

type Stopped = Pick<LocationStop, 'success' | 'superseded'>

interface Transition {
  enabled: boolean
  startTracking: () => Promise<LocationStart>
  confirmTracking?: () => Promise<LocationDeliveryDemand>
  stopTracking: () => Promise<Stopped>
  /** Tells the service; its reply echoes what it has saved. */
  persistAvailability: (available: boolean) => Promise<unknown>
}

export type AvailabilityOutcome =
  | { success: true; enabled: boolean; response: unknown }
  | {
      success: false
      enabled?: boolean
      stage: 'tracking' | 'profile' | 'delivery' | 'tracking-stop'
      foregroundOnly?: boolean
    }

/** What throws has failed. */
const attempt = <Result>(step: () => Promise<Result>) => step().catch(() => null)

const echoes = (reply: unknown, available: boolean) => {
  const data = asRecord(asRecord(reply).data)
  return [data, asRecord(data.data)].some(saved => saved.is_available_to_help === available)
}

/**
 * Whoever is ready to help must be found: nobody is shown as ready without a position that arrives. And nobody's
 * position is sent on after they have withdrawn.
 */
export async function transitionHelperAvailability({
  enabled,
  startTracking,
  confirmTracking,
  stopTracking,
  persistAvailability,
}: Transition): Promise<AvailabilityOutcome> {
  if (!enabled) {
    const response = await attempt(() => persistAvailability(false))
    if (!echoes(response, false)) return { success: false, enabled: true, stage: 'profile' }
    const stop = await attempt(stopTracking)
    const isStopped = stop?.success === true || stop?.superseded === true
    return isStopped
      ? { success: true, enabled: false, response }
      : { success: false, stage: 'tracking-stop' }
  }

  const start = await attempt(startTracking)
  const foregroundOnly = start?.mode === 'foreground-only'
  if (!start?.success || start.superseded || foregroundOnly) {
    if (start?.success) await attempt(stopTracking)
    return { success: false, stage: 'tracking', foregroundOnly }
  }
  const response = await attempt(() => persistAvailability(true))
  if (!echoes(response, true)) {
    await attempt(stopTracking)
    return { success: false, stage: 'profile' }
  }
  const confirmation = confirmTracking && (await attempt(confirmTracking))
  if (confirmTracking && (!confirmation?.success || confirmation.superseded)) {
    await attempt(() => persistAvailability(false))
    await attempt(stopTracking)
    return { success: false, stage: 'delivery' }
  }
  return { success: true, enabled: true, response }
}

import { isChangeSaved } from '@/server/auth/profileReply'
import type { LocationDeliveryResult, LocationStartResult, LocationStopResult } from '@/server/featureHooks'

type Stopped = Pick<LocationStopResult, 'success' | 'superseded'>

interface Transition {
  enabled: boolean
  startTracking: () => Promise<LocationStartResult>
  confirmTracking?: () => Promise<LocationDeliveryResult>
  stopTracking: () => Promise<Stopped>
  /** Tells the service; its reply confirms what it has saved. */
  persistAvailability: (available: boolean) => Promise<unknown>
}

export type AvailabilityOutcome =
  | {
      success: true
      enabled: true
      /** The reply of the service to the saving, as it came. */
      response: unknown
      trackingReceipt: LocationStartResult
      confirmation?: LocationDeliveryResult
    }
  | { success: true; enabled: false }
  | {
      success: false
      enabled?: boolean
      stage: 'tracking' | 'profile' | 'delivery' | 'tracking-stop'
      foregroundOnly?: boolean
    }

/** What throws has failed. */
const attempt = <Result>(step: () => Promise<Result>) => step().catch(() => null)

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
    const saved = await attempt(() => persistAvailability(false))
    if (!isChangeSaved(saved, { is_available_to_help: false }))
      return { success: false, enabled: true, stage: 'profile' }
    const stop = await attempt(stopTracking)
    const isStopped = stop?.success === true || stop?.superseded === true
    return isStopped ? { success: true, enabled: false } : { success: false, stage: 'tracking-stop' }
  }

  const trackingReceipt = await attempt(startTracking)
  const foregroundOnly = trackingReceipt?.mode === 'foreground-only'
  if (!trackingReceipt?.success || trackingReceipt.superseded || foregroundOnly) {
    if (trackingReceipt?.success) await attempt(stopTracking)
    return { success: false, stage: 'tracking', foregroundOnly }
  }
  const response = await attempt(() => persistAvailability(true))
  if (!isChangeSaved(response, { is_available_to_help: true })) {
    await attempt(stopTracking)
    return { success: false, stage: 'profile' }
  }
  const ready = { success: true, enabled: true, response, trackingReceipt } as const
  if (!confirmTracking) return ready
  const confirmation = await attempt(confirmTracking)
  if (!confirmation?.success || confirmation.superseded) {
    await attempt(() => persistAvailability(false))
    await attempt(stopTracking)
    return { success: false, stage: 'delivery' }
  }
  return { ...ready, confirmation }
}

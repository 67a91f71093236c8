import { featureHooks } from '../featureHooks'
import { logger } from '../logger'

/**
 * The service refused a position that the application sends by itself: no more are sent under that token.
 * `isCurrent` says whether the refused request still belongs to the present sign-in.
 */
export async function stopBackgroundLocationOnAuthExpiry(
  reason: string,
  { expectedAuthToken, isCurrent }: { expectedAuthToken: string | null; isCurrent: () => boolean },
) {
  const token = expectedAuthToken?.trim()
  const superseded = { success: true, superseded: true }
  if (!token || !isCurrent()) return superseded
  window.dispatchEvent(new CustomEvent('kivrel:auth-expired', { detail: { reason } }))
  try {
    const location = await featureHooks.backgroundLocation()
    return isCurrent() ? await location.stop({ expectedAuthToken: token }) : superseded
  } catch (error) {
    logger.warn('Failed to stop backgroundLocationService:', error)
    return { success: false, code: 'BACKGROUND_AUTH_STOP_UNCONFIRMED' }
  }
}

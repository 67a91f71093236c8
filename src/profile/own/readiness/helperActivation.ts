import { isNativeShell } from '@/lib/nativeShell'
import { client } from '@/server/api/client'
import { useAuthStore } from '@/server/auth/authStore'
import type { AuthSessionSnapshot } from '@/server/auth/session'
import { readStoredConsent } from '@/shell/analytics/consentRecord'

/** How the change of somebody's readiness to help has ended. */
interface ReadinessChange {
  success: boolean
  enabled?: boolean
  confirmation?: { success: boolean; superseded?: boolean }
  response?: unknown
}

/**
 * Tells the service that a person who agrees to be counted has become a helper; `session` is the sign-in under
 * which that began. Whether the service has taken it; never fails.
 */
export async function reportHelperActivationCompleted(
  { success, enabled, confirmation, response }: ReadinessChange,
  session: AuthSessionSnapshot,
): Promise<boolean> {
  const { isAuthSessionCurrent } = useAuthStore()
  const isHelper = success && enabled && confirmation?.success && !confirmation.superseded
  const mayTell = !isNativeShell() && readStoredConsent() === 'accepted' && isAuthSessionCurrent(session)
  if (!isHelper || !mayTell) return false

  const receipt = (response as { helperActivationReceipt?: unknown } | null)?.helperActivationReceipt
  if (typeof receipt !== 'string' || receipt.length > 2048) return false
  try {
    const address = '/analytics-consent/helper-activation-completed'
    const reply = await client.post<{ success?: unknown }>(address, { receipt })
    return reply.success === true && isAuthSessionCurrent(session)
  } catch {
    return false
  }
}

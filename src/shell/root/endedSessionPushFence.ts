import type { nativePushTokenBridge } from '@/server/push/nativePushTokenBridge'

type Bridge = Pick<typeof nativePushTokenBridge, 'isAvailable' | 'getInstallation' | 'deactivateInstallation'>

/** Ends the push messages that a phone still wants for a sign-in that is over; says what came of it. */
export async function fenceEndedSessionPush({
  bridge,
  isCurrent = () => true,
}: {
  bridge: Bridge | null
  isCurrent?: () => boolean
}) {
  const not = (reason: string) => ({ fenced: false, reason })
  if (!bridge?.isAvailable()) return not('unavailable')
  const installation = await bridge.getInstallation().catch(() => null)
  if (!installation) return not('unreadable')
  if (installation.registrationDesired !== true) return not('not-registered')
  if (!isCurrent()) return not('superseded')
  const reply = await bridge.deactivateInstallation({}).catch(() => null)
  if (!reply) return not('failed')
  return reply.deactivated === true ? { fenced: true, reason: 'fenced' } : not('refused')
}

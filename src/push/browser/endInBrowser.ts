import { unsubscribeWebPush } from '@/server/push/unsubscribeWebPush'
import { captureWebPushCredential, forgetWebPushCredential } from '@/server/push/webPushCredential'
import type { Ending } from '../revokeCurrentPushRegistration'

/** Ends what this browser receives. */
export function endInBrowser(): Ending {
  const { snapshot } = captureWebPushCredential()
  forgetWebPushCredential()
  const was = { credential: snapshot?.push_credential, installationId: snapshot?.installation_id }
  return { was: Promise.resolve(was), ended: unsubscribeWebPush() }
}

import { unsubscribeWebPush } from '@/server/push/unsubscribeWebPush'
import { captureWebPushCredential, forgetWebPushCredential } from '@/server/push/webPushCredential'
import type { PushShutdown } from '../revokeCurrentPushRegistration'

export function stopPushInBrowser(): PushShutdown {
  const { snapshot } = captureWebPushCredential()
  forgetWebPushCredential()
  const was = { credential: snapshot?.push_credential, installationId: snapshot?.installation_id }
  return { was: Promise.resolve(was), ended: unsubscribeWebPush() }
}

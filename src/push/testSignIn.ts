import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { pushRegistrationLifecycle } from '@/server/push/lifecycle'

/** Anna is signed in on a device that hasn't registered for push messages yet. */
export function signInOn(installationId: string) {
  localStorage.clear()
  localStorage.setItem('token', testToken())
  localStorage.setItem('kivrel_installation_id_v1', installationId)
  claimAuthToken(testToken())
  pushRegistrationLifecycle.resume(testToken())
}

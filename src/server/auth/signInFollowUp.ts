import { watch } from 'vue'
import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { devicePlatform, isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import type { buildRegistrationAttribution } from '../campaign'
import { featureHooks, type PushClient } from '../featureHooks'
import { logger } from '../logger'
import { PUSH_REGISTERED } from '../push/unsubscribeWebPush'
import { safeAuthErrorMetadata } from './authErrors'
import type { Session } from './session'
import type { User } from './user'

/** What can wait until somebody is signed in: push messages and the counting of sign-ins. */
export function createSignInFollowUp({ user, captureAuthSession, isAuthSessionCurrent }: Session) {
  let counting: PushClient | undefined
  watch(
    () => user.value?.id,
    () => counting?.clearAnalyticsIdentity(),
    { flush: 'sync' },
  )

  /** Counts under the person's id, unless somebody else is signed in by the time the counter is loaded. */
  async function count(person: User, record: (counter: PushClient) => void) {
    const snapshot = captureAuthSession()
    if (!snapshot.authToken || snapshot.accountId !== person.id) return
    try {
      const counter = await featureHooks.pushClient()
      if (!isAuthSessionCurrent(snapshot)) return
      counting = counter
      counter.setAnalyticsUserId(person.id)
      record(counter)
    } catch (error) {
      logger.warn('The sign-in could not be counted', safeAuthErrorMetadata(error))
    }
  }

  async function registerForPush() {
    if (!isNativeShell() && !areNotificationsAllowed()) return
    try {
      const push = await featureHooks.pushClient()
      if (await push.initializePushNotifications()) localStore.write(PUSH_REGISTERED, 'true')
    } catch (error) {
      logger.warn('Push messages could not be switched on', safeAuthErrorMetadata(error))
    }
  }

  return {
    afterLogin(person: User) {
      setTimeout(registerForPush, 1000)
      void count(person, counter => {
        counter.setAnalyticsUserProperties({
          user_role: person.role,
          is_helper: person.is_available_to_help,
          device_type: devicePlatform(),
        })
        counter.trackLogin(isNativeShell() ? devicePlatform() : 'email')
      })
    },

    afterRegistration(person: User, attribution: ReturnType<typeof buildRegistrationAttribution>) {
      const { registration_source, device_type, referral_code } = attribution
      setTimeout(registerForPush, 1000)
      void count(person, counter => {
        counter.setAnalyticsUserProperties({
          registration_source,
          device_type,
          has_referral: Boolean(referral_code),
        })
        counter.trackRegistration(registration_source, referral_code)
      })
    },
  }
}

export type SignInFollowUp = ReturnType<typeof createSignInFollowUp>

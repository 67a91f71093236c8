import type { Ref } from 'vue'
import { listen } from '@/lib/listen'
import { logger } from '../logger'
import { readWebPushOwner } from '../push/webPushOwner'
import { safeAuthErrorMetadata } from './authErrors'
import { claimedSignIn } from './authStorage'
import { changeAuthStorage } from './changeAuthStorage'

/**
 * Signs this page out when another tab has ended their common sign-in. The service would say so at the next request, but
 * not after a sign-out without a network. Somebody else who has signed in there ends nothing here.
 */
export function followSignOuts(token: Ref<string | null>, signOut: () => Promise<unknown>) {
  // Signing in empties the storage as well: only after it, and with its owner written, the two can be told apart.
  const isOver = async () => {
    const { confirmed, userId } = readWebPushOwner()
    return Boolean(token.value) && !claimedSignIn() && confirmed && !userId
  }
  listen(window, 'storage', async ({ key, newValue }) => {
    if (key !== 'token' || newValue || !token.value) return
    try {
      if (await changeAuthStorage(isOver)) await signOut()
    } catch (error) {
      logger.warn('The sign-out of another tab could not be followed', safeAuthErrorMetadata(error))
    }
  })
}

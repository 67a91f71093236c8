import { isNativeShell } from '@/lib/nativeShell'
import { withWebPushLifecycleLock } from '../push/lifecycle'

/**
 * Every change of the stored sign-in runs here, so that no two tabs write at once; a phone's application has
 * only one page. The task must not change the storage through here again, nor wait for a token renewal.
 */
export function withAuthStorageLock<T>(task: () => Promise<T>): Promise<T> {
  return isNativeShell() ? task() : withWebPushLifecycleLock(task, { requireLock: true })
}

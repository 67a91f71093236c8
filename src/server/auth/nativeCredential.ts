import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { secureStorage } from '../secureStorage'

/**
 * The phone's own services send positions and receive calls with a copy of the access token, which they find in
 * the secure storage. Browsers have no such copy: there every step counts as done.
 */
const KEY = 'auth_token'
const inOrder = createSerialQueue()
let revision = 0

/** "superseded": the sign-in changed meanwhile, and the copy was taken back. */
export async function writeNativeAuthCredential(
  token: string,
  isCurrent: () => boolean,
): Promise<'written' | 'superseded' | 'unconfirmed'> {
  if (!isNativeShell()) return 'written'
  const mine = ++revision
  const wanted = () => mine === revision && isCurrent()
  return inOrder(async () => {
    if (!wanted()) return 'superseded'
    if (!(await secureStorage.set(KEY, token)).success) return 'unconfirmed'
    if (wanted()) return 'written'
    return (await secureStorage.removeIfExact(KEY, token)).success ? 'superseded' : 'unconfirmed'
  })
}

/** Takes back exactly this copy, never one of a newer sign-in. */
export async function removeNativeAuthCredentialIfExact(
  token: string | null,
  { invalidatePendingWrites = false } = {},
): Promise<boolean> {
  if (!isNativeShell()) return true
  if (invalidatePendingWrites) revision++
  return inOrder(async () => (await secureStorage.removeIfExact(KEY, token ?? '')).success)
}

export async function removeNativeAuthCredential(): Promise<boolean> {
  if (!isNativeShell()) return true
  revision++
  return inOrder(async () => (await secureStorage.remove(KEY)).success)
}

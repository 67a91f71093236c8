import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'

const KEY = 'kivrel_web_push_credential_v1'

/** With the credential an installation can be revoked by whoever holds it, signed in or not. */
export interface PushCredentialSnapshot {
  readonly installation_id: string
  readonly push_credential: string
  readonly platform?: string
  readonly application_id?: string
}

export const isPushCredential = (value: unknown): value is string =>
  typeof value === 'string' && /^\S{1,4096}$/.test(value)

/** Kept after the browser has registered for push messages. */
export const storeWebPushCredential = (installation_id: string, credential: string): boolean =>
  isPushCredential(credential) && localStore.write(KEY, JSON.stringify({ installation_id, credential }))

/** Whatever is stored, readable or not. */
export const forgetWebPushCredential = (): boolean => localStore.remove(KEY)

/** What is stored now, null when there is nothing; unconfirmed when the record can't be read. */
export function captureWebPushCredentialSnapshot(): {
  confirmed: boolean
  snapshot: PushCredentialSnapshot | null
} {
  const text = localStore.read(KEY)
  if (text === null) return { confirmed: true, snapshot: null }
  const { installation_id, credential } = asRecord(parseJson(text))
  if (typeof installation_id === 'string' && installation_id && isPushCredential(credential)) {
    return { confirmed: true, snapshot: { installation_id, push_credential: credential, platform: 'web' } }
  }
  return { confirmed: false, snapshot: null }
}

/** Removes the credential, unless the browser has registered anew meanwhile. */
export function removeWebPushCredentialSnapshot(snapshot: PushCredentialSnapshot) {
  const stored = captureWebPushCredentialSnapshot()
  if (!stored.confirmed || !stored.snapshot) return { confirmed: stored.confirmed, removed: false }
  if (stored.snapshot.push_credential !== snapshot.push_credential) return { confirmed: true, removed: false }
  const removed = localStore.remove(KEY)
  return { confirmed: removed, removed }
}

export {
  captureWebPushCredentialSnapshot as captureWebPushCredential,
  removeWebPushCredentialSnapshot as removeWebPushCredential,
}

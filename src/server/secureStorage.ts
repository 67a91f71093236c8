import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { localStore } from '@/lib/safeStorage'
import { logger } from './logger'

interface SecureStoragePlugin {
  set(entry: { key: string; value: string }): Promise<{ success?: boolean }>
  get(entry: { key: string }): Promise<{ value?: string | null }>
  remove(entry: { key: string }): Promise<{ success?: boolean }>
  removeIfExact(entry: {
    key: string
    expectedValue: string
  }): Promise<{ success?: boolean; deleted?: boolean }>
  clear(): Promise<{ success?: boolean }>
  keys(): Promise<{ keys?: string[] }>
}

const PREFIX = 'secure_'
const plugin = nativePlugin<SecureStoragePlugin>('SecureStorage')

/** Asks the phone; null when it doesn't answer. */
async function ask<Reply>(what: string, call: () => Promise<Reply>): Promise<Reply | null> {
  try {
    return await phoneAnswer(call)
  } catch {
    if (what) logger.warn(`SecureStorage native ${what} could not be confirmed`)
    return null
  }
}

const webKeys = () => localStore.keys()?.filter(key => key.startsWith(PREFIX))

/**
 * The phone's protected storage; in a browser the local storage stands in. Nothing here throws. `success` means
 * that the storage has confirmed it, and what was to be removed is gone from the browser's storage as well.
 */
export const secureStorage = {
  async set(key: string, value: unknown): Promise<{ success: boolean; error?: string }> {
    const text = typeof value === 'string' ? value : JSON.stringify(value)
    if (!isNativeShell()) return confirmed(localStore.write(PREFIX + key, text), 'WEB_SET_UNCONFIRMED')
    const reply = await ask('set', () => plugin.set({ key, value: text }))
    return confirmed(reply?.success === true, 'NATIVE_SET_UNCONFIRMED')
  },

  async get(key: string): Promise<string | null> {
    const reply = isNativeShell() && (await ask('', () => plugin.get({ key })))
    return reply ? (reply.value ?? null) : (localStore.read(PREFIX + key) ?? null)
  },

  async getJson<Value>(key: string, fallback: Value | null = null): Promise<Value | null> {
    const text = await secureStorage.get(key)
    try {
      return text === null ? fallback : (JSON.parse(text) as Value)
    } catch {
      return fallback
    }
  },

  removeWebFallback: (key: string) => ({ success: localStore.remove(PREFIX + key) }),

  async remove(key: string): Promise<{ success: boolean; error?: string }> {
    const removed = localStore.remove(PREFIX + key)
    if (!isNativeShell()) return confirmed(removed, 'WEB_REMOVE_UNCONFIRMED')
    const reply = await ask('remove', () => plugin.remove({ key }))
    return confirmed(reply?.success === true && removed, 'NATIVE_REMOVE_UNCONFIRMED')
  },

  /** Takes back a text of one's own, never a newer one. */
  async removeIfExact(
    key: string,
    expectedValue: string,
  ): Promise<{ success: boolean; deleted: boolean; error?: string }> {
    if (isNativeShell()) {
      const reply = await ask('exact remove', () => plugin.removeIfExact({ key, expectedValue }))
      if (!reply) return { success: false, deleted: false, error: 'NATIVE_EXACT_REMOVE_UNCONFIRMED' }
      return { success: reply.success === true, deleted: reply.deleted === true }
    }
    const stored = localStore.read(PREFIX + key)
    if (stored !== expectedValue) return { success: stored !== undefined, deleted: false }
    const deleted = localStore.remove(PREFIX + key)
    return { success: deleted, deleted }
  },

  async clear(): Promise<{ success: boolean; error?: string }> {
    const removed = webKeys()?.map(localStore.remove).every(Boolean) ?? false
    if (!isNativeShell()) return confirmed(removed, 'WEB_CLEAR_UNCONFIRMED')
    const reply = await ask('clear', () => plugin.clear())
    return confirmed(reply?.success === true && removed, 'NATIVE_CLEAR_UNCONFIRMED')
  },

  async keys(): Promise<string[]> {
    const reply = isNativeShell() && (await ask('', () => plugin.keys()))
    return reply ? (reply.keys ?? []) : (webKeys()?.map(key => key.slice(PREFIX.length)) ?? [])
  },
}

const confirmed = (success: boolean, error: string) => (success ? { success } : { success, error })

import type { PiniaPluginContext } from 'pinia'
import { localStore, sessionStore } from '@/lib/safeStorage'
import { logger } from './logger'

/** Begins every key under which a store keeps its state on the device. */
export const STORE_PERSISTENCE_PREFIX = 'kivrel:store:'

/** Begins the keys of what people write about an incident, each followed by the id of its writer and a colon. */
export const CASE_DRAFTS_PREFIX = `${STORE_PERSISTENCE_PREFIX}case:`

/** Removes what any store has kept, for the next person on this device; what `writer`, an account, has written stays. */
export function clearStorePersistence(writer: string | null = null) {
  const isKept = (key: string) => writer && key.includes(`:${writer}:`)
  for (const storage of [localStore, sessionStore]) {
    const keys = storage.keys()?.filter(key => key.startsWith(STORE_PERSISTENCE_PREFIX) && !isKept(key))
    if (!keys?.map(storage.remove).every(Boolean))
      logger.warn('Kept state of the stores could not be removed')
  }
}

interface PersistenceOptions {
  enabled: boolean
  storage?: 'local' | 'session'
  /** Names of the fields to keep; without it the whole state. */
  pick?: string[]
}

/** The stores that are to come back after a reload, by their ids. So far each keeps what it needs itself. */
const PERSISTED_STORES: Record<string, PersistenceOptions> = {}

/** Keeps the state of stores on the device, as `persisted` says. */
export function createStorePersistence(persisted: Record<string, PersistenceOptions>) {
  return ({ store }: PiniaPluginContext) => {
    const key = STORE_PERSISTENCE_PREFIX + store.$id
    // An earlier version kept a running navigation there.
    if (store.$id === 'navigator') sessionStore.remove(key)

    const { enabled = false, storage, pick } = persisted[store.$id] ?? {}
    if (!enabled) return
    const place = storage === 'session' ? sessionStore : localStore
    try {
      const stored = place.read(key)
      if (stored) store.$patch(JSON.parse(stored))
    } catch (error) {
      logger.warn(`The kept state of the store ${store.$id} can't be used:`, error)
    }
    store.$subscribe(async (_, state) => {
      await Promise.resolve()
      const kept = pick?.length
        ? pick.filter(field => field in state).map(field => [field, state[field]])
        : null
      if (!place.write(key, JSON.stringify(kept ? Object.fromEntries(kept) : state))) {
        logger.warn(`The state of the store ${store.$id} could not be kept`)
      }
    })
  }
}

export const storePersistencePlugin = createStorePersistence(PERSISTED_STORES)

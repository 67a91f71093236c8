import { localStore, sessionStore } from '@/lib/safeStorage'
import { logger } from './logger'

/** Begins every key under which a store keeps its state on the device. */
export const STORE_PERSISTENCE_PREFIX = 'kivrel:store:'

/** Removes what any store has kept, for the next person on this device. */
export function clearStorePersistence() {
  for (const storage of [localStore, sessionStore]) {
    const keys = storage.keys()?.filter(key => key.startsWith(STORE_PERSISTENCE_PREFIX))
    if (!keys?.map(storage.remove).every(Boolean))
      logger.warn('Kept state of the stores could not be removed')
  }
}

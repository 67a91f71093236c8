import { keptText } from '@/lib/keptText'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'

/**
 * The address that somebody wants to get in with. It goes along from one account page to the next and back, and waits for
 * whoever looks for a code in their mail; not in the address bar, where others could read it.
 */
export const keptEmail = keptText(`${STORE_PERSISTENCE_PREFIX}typedEmail`)

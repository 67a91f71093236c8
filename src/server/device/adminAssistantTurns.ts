import { codedError } from '@/lib/codedError'
import { ADMIN_ASSISTANT_TURN_STORE, change } from './deviceDatabase'

/**
 * What administrators have asked their assistant lately. It is entered before it is sent, so that an answer whose reply was
 * lost can be fetched later and nobody asks twice. Whoever writes a record knows the rest of it.
 */
export interface StoredAdminTurn {
  storageKey: string
  ownerAdminId: string
  /** Milliseconds since 1970. */
  expiresAt: number
  [more: string]: unknown
}

const MOST_TURNS = 100
export const JOURNAL_FULL = 'Admin assistant journal full'
const UNAVAILABLE = 'Admin assistant journal unavailable'

/** Stores what `decide` makes of a record, null if there is none yet, before anybody else can change it. */
export const mutateAdminAssistantTurn = <Turn extends StoredAdminTurn>(
  storageKey: string,
  decide: (turn: StoredAdminTurn | null) => Turn,
): Promise<Turn> =>
  change(
    [ADMIN_ASSISTANT_TURN_STORE],
    async transaction => {
      const turns = transaction.objectStore(ADMIN_ASSISTANT_TURN_STORE)
      const before = await turns.get(storageKey)
      const turn = decide(before ?? null)
      if (turn.storageKey !== storageKey) throw new Error('Invalid journal transition')
      if (!before && (await turns.index('ownerAdminId').count(turn.ownerAdminId)) >= MOST_TURNS) {
        throw codedError(JOURNAL_FULL)
      }
      await turns.put(turn)
      return turn
    },
    UNAVAILABLE,
  )

/** What an administrator has asked. Whatever has expired goes, whoever has asked it. */
export const listAdminAssistantTurns = (ownerAdminId: string, now = Date.now()): Promise<StoredAdminTurn[]> =>
  change(
    [ADMIN_ASSISTANT_TURN_STORE],
    async transaction => {
      const live: StoredAdminTurn[] = []
      for await (const cursor of transaction.objectStore(ADMIN_ASSISTANT_TURN_STORE)) {
        const turn = cursor.value
        if (!Number.isSafeInteger(turn.expiresAt) || turn.expiresAt <= now) await cursor.delete()
        else if (turn.ownerAdminId === ownerAdminId) live.push(turn)
      }
      return live
    },
    UNAVAILABLE,
  )

export const sweepExpiredAdminAssistantTurns = (now = Date.now()) => listAdminAssistantTurns('', now)

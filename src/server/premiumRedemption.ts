import * as v from 'valibot'
import { codedError, hasCode } from '@/lib/codedError'
import { defineContract } from '@/lib/defineContract'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { withTabLock } from '@/lib/withTabLock'
import { isRetryableStatus } from './api/requestErrors'

/**
 * Points must be spent once, also when the service's answer is lost. So every redemption has a key by which the
 * service knows it again, and the key lies on the device before anything is sent. It stays until the outcome is
 * known: the next try, in this tab or another, sends the same key.
 */
export interface PremiumRedemptionAttempt {
  readonly ownerUserId: string
  readonly rewardId: string
  readonly idempotencyKey: string
}

export const PREMIUM_REDEMPTION_OUTCOME = {
  SUCCESS: 'success',
  PERMANENT_REFUSAL: 'permanent-refusal',
  UNKNOWN: 'unknown',
} as const
export type PremiumRedemptionOutcome =
  (typeof PREMIUM_REDEMPTION_OUTCOME)[keyof typeof PREMIUM_REDEMPTION_OUTCOME]

const UNAVAILABLE = 'PREMIUM_REDEMPTION_PERSISTENCE_UNAVAILABLE'

/** The key could not be kept: nothing may be sent. */
const persistenceError = (message: string, cause?: unknown) =>
  codedError(UNAVAILABLE, message, { name: 'PremiumRedemptionPersistenceError', cause })

export const isPremiumRedemptionPersistenceError = (error: unknown) => hasCode(error, UNAVAILABLE)

const LOCK = 'kivrel:premium-redemption-replay:claim'
const storageKey = (owner: string) => `kivrel:premium-redemption-replay:v1:${encodeURIComponent(owner)}`

export const REWARD_ID_PATTERN = /^[\w.:-]{1,100}$/
export const REDEMPTION_KEY_PATTERN = /^[\w.:-]{8,100}$/
const StoredAttempts = defineContract(
  'PREMIUM_REDEMPTION_RECORD_INVALID',
  v.object({
    version: v.literal(1),
    ownerUserId: v.string(),
    attempts: v.array(
      v.object({
        rewardId: v.pipe(v.string(), v.regex(REWARD_ID_PATTERN)),
        idempotencyKey: v.pipe(v.string(), v.regex(REDEMPTION_KEY_PATTERN)),
      }),
    ),
  }),
)

/** Keys by reward. */
type Attempts = Map<string, string>

/** What is stored for this owner; null when it can't be read or makes no sense, and then nothing is overwritten. */
function readStored(owner: string): Attempts | null {
  const text = localStore.read(storageKey(owner))
  if (text === null) return new Map()
  try {
    const { ownerUserId, attempts } = StoredAttempts.parse(JSON.parse(text ?? ''))
    const keys = new Map(attempts.map(({ rewardId, idempotencyKey }) => [rewardId, idempotencyKey]))
    const unique = [keys.size, new Set(keys.values()).size].every(size => size === attempts.length)
    return unique && ownerUserId === owner ? keys : null
  } catch {
    return null
  }
}

function writeStored(ownerUserId: string, keys: Attempts): boolean {
  if (!keys.size) return localStore.remove(storageKey(ownerUserId))
  const attempts = [...keys].map(([rewardId, idempotencyKey]) => ({ rewardId, idempotencyKey }))
  return localStore.write(storageKey(ownerUserId), JSON.stringify({ version: 1, ownerUserId, attempts }))
}

export function premiumRedemptionReplayStore() {
  let bound: string | null = null
  /** Outlives a storage that is emptied while the page is open. */
  let known: Attempts = new Map()
  // What another tab has begun or settled counts here, too. A storage that is emptied names no key.
  listen(window, 'storage', ({ key }) => {
    if (bound && key === storageKey(bound)) known = readStored(bound) ?? known
  })

  function bindOwner(owner: string | null | undefined): string | null {
    const id = /^.{1,200}$/s.exec(owner?.trim() ?? '')?.[0] ?? null
    if (id !== bound) known = new Map()
    bound = id
    if (id) known = new Map([...(readStored(id) ?? []), ...known])
    return id
  }

  /** The reward's key, stored for certain. Only inside the lock. */
  async function claimKey(owner: string, reward: string): Promise<string> {
    if (bound !== owner) {
      throw persistenceError('The premium redemption account changed before the attempt was saved')
    }
    const stored = readStored(owner)
    if (!stored) throw persistenceError('Premium redemption storage is unavailable')
    const key = stored.get(reward) ?? generateUuidV4() // another tab may have made one meanwhile
    const attempts = new Map([...known, ...stored, [reward, key]])
    if (!stored.has(reward) && !writeStored(owner, attempts)) {
      throw persistenceError('Premium redemption attempt could not be saved durably')
    }
    known = attempts
    return key
  }

  return {
    /** Whose attempts these are; null for nobody. */
    bindOwner,

    async getOrCreateAttempt(of: {
      ownerUserId: string | null | undefined
      rewardId: string
    }): Promise<PremiumRedemptionAttempt> {
      const ownerUserId = bindOwner(of.ownerUserId)
      const rewardId = of.rewardId.trim()
      if (!ownerUserId) throw new TypeError('Premium redemption owner is required')
      if (!REWARD_ID_PATTERN.test(rewardId)) throw new TypeError('Premium reward id is invalid')
      const withoutLocks = () => {
        throw persistenceError('A cross-context premium redemption lock is unavailable')
      }
      const claim = () => claimKey(ownerUserId, rewardId)
      try {
        const idempotencyKey = known.get(rewardId) ?? (await withTabLock(LOCK, claim, withoutLocks))
        return { ownerUserId, rewardId, idempotencyKey }
      } catch (error) {
        if (isPremiumRedemptionPersistenceError(error)) throw error
        throw persistenceError('Premium redemption attempt could not acquire its durable claim', error)
      }
    },

    /** Attempts whose outcome isn't known. */
    listPendingAttempts(owner: string | null | undefined): PremiumRedemptionAttempt[] {
      const ownerUserId = bindOwner(owner)
      if (!ownerUserId) return []
      return [...known].map(([rewardId, idempotencyKey]) => ({ ownerUserId, rewardId, idempotencyKey }))
    },

    /** Forgets an attempt whose outcome is known; true when it is gone for good. */
    async settleAttempt(
      { ownerUserId: owner, rewardId: reward, idempotencyKey: key }: PremiumRedemptionAttempt,
      outcome: PremiumRedemptionOutcome,
    ): Promise<boolean> {
      if (outcome !== 'success' && outcome !== 'permanent-refusal') return false

      const settle = async () => {
        const stored = readStored(owner)
        const remembered = bound === owner ? known : new Map()
        if (!stored || ![stored, remembered].some(attempts => attempts.get(reward) === key)) return false
        const left = new Map([...remembered, ...stored])
        if (left.get(reward) === key) left.delete(reward)
        if (!writeStored(owner, left)) return false
        if (bound === owner) known = left
        return true
      }
      return withTabLock(LOCK, settle, () => false).catch(() => false)
    },
  }
}

/** Whether the service has refused for good. */
export function classifyPremiumRedemptionOutcome(error: unknown): PremiumRedemptionOutcome {
  const { response, status, config } = (error ?? {}) as {
    response?: { status?: number; data?: unknown }
    status?: number
    config?: { url?: string }
  }
  const answer = response?.status ?? status ?? 0
  // When the sign-in can't be renewed, that refusal reaches the caller in place of the redemption's own answer.
  // A page of text comes from the network in between, such as a hotel's sign-in.
  const isOfService =
    !config?.url?.includes('/auth/refresh') && !(response?.data && typeof response.data === 'string')
  // A sign-in that has ended says nothing about the points.
  const isDecided = isOfService && answer >= 400 && answer !== 401 && !isRetryableStatus(answer)
  return isDecided ? 'permanent-refusal' : 'unknown'
}

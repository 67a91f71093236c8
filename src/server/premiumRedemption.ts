import { codedError, hasCode } from '@/lib/codedError'
import { localStore } from '@/lib/safeStorage'
import { withTabLock } from '@/lib/withTabLock'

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

/** Keys by reward. */
type Attempts = Map<string, string>

export const PREMIUM_REDEMPTION_LOCK_NAME = 'kivrel:premium-redemption-replay:claim'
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
  codedError(UNAVAILABLE, message, {
    name: 'PremiumRedemptionPersistenceError',
    ...(cause !== undefined && { cause }),
  })
export const isPremiumRedemptionPersistenceError = (error: unknown) => hasCode(error, UNAVAILABLE)

const valid = (value: unknown, pattern: RegExp) => {
  const text = typeof value === 'string' ? value.trim() : ''
  return pattern.test(text) ? text : null
}
const ownerId = (value: unknown) => valid(value, /^.{1,200}$/s)
const rewardId = (value: unknown) => valid(value, /^[\w.:-]{1,100}$/)
const redemptionKey = (value: unknown) => valid(value, /^[\w.:-]{8,100}$/)

export const premiumRedemptionStorageKey = (owner: string) =>
  `kivrel:premium-redemption-replay:v1:${encodeURIComponent(owner)}`

/** What is stored for this owner; null when it can't be read or makes no sense, and then nothing is overwritten. */
function readStored(owner: string): Attempts | null {
  const text = localStore.read(premiumRedemptionStorageKey(owner))
  if (text === null) return new Map()
  try {
    const { version, ownerUserId, attempts } = JSON.parse(text ?? '') as {
      version: unknown
      ownerUserId: unknown
      attempts: PremiumRedemptionAttempt[]
    }
    const stored: Attempts = new Map(
      attempts.map(({ rewardId, idempotencyKey }) => [rewardId, idempotencyKey]),
    )
    const sound =
      version === 1 &&
      ownerUserId === owner &&
      stored.size === attempts.length &&
      new Set(stored.values()).size === attempts.length &&
      [...stored].every(([reward, key]) => rewardId(reward) === reward && redemptionKey(key) === key)
    return sound ? stored : null
  } catch {
    return null
  }
}

function writeStored(owner: string, attempts: Attempts): boolean {
  const key = premiumRedemptionStorageKey(owner)
  if (!attempts.size) return localStore.remove(key)
  const list = [...attempts].map(([rewardId, idempotencyKey]) => ({ rewardId, idempotencyKey }))
  return localStore.write(key, JSON.stringify({ version: 1, ownerUserId: owner, attempts: list }))
}

export function premiumRedemptionReplayStore() {
  let bound: string | null = null
  /** Outlives a storage that is emptied while the page is open. */
  let known: Attempts = new Map()

  function bindOwner(owner: unknown): string | null {
    const id = ownerId(owner)
    if (id !== bound) known = new Map()
    bound = id
    recall()
    return bound
  }

  function recall() {
    if (bound) known = new Map([...(readStored(bound) ?? []), ...known])
  }

  const attempt = (ownerUserId: string, rewardId: string, idempotencyKey: string): PremiumRedemptionAttempt =>
    Object.freeze({ ownerUserId, rewardId, idempotencyKey })

  async function create(owner: string, reward: string): Promise<string> {
    if (bound !== owner)
      throw persistenceError('The premium redemption account changed before the attempt was saved')
    const stored = readStored(owner)
    if (!stored) throw persistenceError('Premium redemption storage is unavailable')
    const another = stored.get(reward) // made by another tab meanwhile
    if (!another) {
      const key = crypto.randomUUID()
      const attempts = new Map([...known, ...stored, [reward, key]])
      if (!writeStored(owner, attempts)) {
        throw persistenceError('Premium redemption attempt could not be saved durably')
      }
      stored.set(reward, key)
    }
    known = new Map([...known, ...stored])
    return stored.get(reward)!
  }

  return {
    /** Whose attempts these are; null for nobody. */
    bindOwner,

    async getOrCreateAttempt(of: {
      ownerUserId: unknown
      rewardId: unknown
    }): Promise<PremiumRedemptionAttempt> {
      const owner = bindOwner(of.ownerUserId)
      const reward = rewardId(of.rewardId)
      if (!owner) throw new TypeError('Premium redemption owner is required')
      if (!reward) throw new TypeError('Premium reward id is invalid')
      const key = known.get(reward)
      if (key) return attempt(owner, reward, key)
      try {
        const created = await withTabLock(
          PREMIUM_REDEMPTION_LOCK_NAME,
          () => create(owner, reward),
          () => {
            throw persistenceError('A cross-context premium redemption lock is unavailable')
          },
        )
        return attempt(owner, reward, created)
      } catch (error) {
        if (isPremiumRedemptionPersistenceError(error)) throw error
        throw persistenceError('Premium redemption attempt could not acquire its durable claim', error)
      }
    },

    listPendingAttempts(owner: unknown): PremiumRedemptionAttempt[] {
      const id = bindOwner(owner)
      return id ? [...known].map(([reward, key]) => attempt(id, reward, key)) : []
    },

    /** Forgets an attempt whose outcome is known; true when it is gone for good. */
    async settleAttempt(
      { ownerUserId, rewardId: reward, idempotencyKey: key }: PremiumRedemptionAttempt,
      outcome: PremiumRedemptionOutcome,
    ): Promise<boolean> {
      const settled =
        outcome === PREMIUM_REDEMPTION_OUTCOME.SUCCESS ||
        outcome === PREMIUM_REDEMPTION_OUTCOME.PERMANENT_REFUSAL
      if (!settled || !ownerId(ownerUserId) || !rewardId(reward) || !redemptionKey(key)) return false
      const settle = async () => {
        const stored = readStored(ownerUserId)
        const mine = bound === ownerUserId && known.get(reward) === key
        if (!stored || (!mine && stored.get(reward) !== key)) return false
        const left = new Map([...(bound === ownerUserId ? known : []), ...stored])
        if (left.get(reward) === key) left.delete(reward)
        if (!writeStored(ownerUserId, left)) return false
        if (bound === ownerUserId) known = left
        return true
      }
      return withTabLock(PREMIUM_REDEMPTION_LOCK_NAME, settle, () => false).catch(() => false)
    },
  }
}

/** Whether the service has refused for good. A sign-in that ended says nothing about the points. */
export function classifyPremiumRedemptionOutcome(error: unknown): PremiumRedemptionOutcome {
  const { response, status = response?.status } = (error ?? {}) as {
    response?: { status?: number }
    status?: number
  }
  const code = response?.status ?? status ?? 0
  const refused = code >= 400 && code < 500 && ![401, 408, 425, 429].includes(code)
  return refused && !isRenewal(error) ? 'permanent-refusal' : 'unknown'
}

/** The refusal of a renewed sign-in reaches the caller in place of the redemption's own answer. */
const isRenewal = (error: unknown) =>
  Boolean((error as { config?: { url?: string } } | null)?.config?.url?.includes('/auth/refresh'))

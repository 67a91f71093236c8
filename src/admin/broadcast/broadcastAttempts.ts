import { shallowRef } from 'vue'
import * as v from 'valibot'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { TARGETS, type Broadcast } from './broadcastContract'

/*
 * Broadcasts that were sent and never confirmed. Whoever sends one again does so with its first key, in whichever tab and
 * after whatever was closed or loaded anew: by the key the service knows it, and nobody gets it twice.
 */

const Attempt = v.object({
  key: v.string(),
  adminId: v.string(),
  at: v.number(),
  /** It may have gone out. False: the service has refused it. */
  isOpen: v.boolean(),
  broadcast: v.object({ target: v.picklist(TARGETS), title: v.string(), body: v.string(), url: v.string() }),
})
export type Attempt = v.InferOutput<typeof Attempt>

/** Of every administrator who signs in here. */
const PLACE = 'adminBroadcasts'
/** Later the same words mean something new. */
const KEPT_MS = 24 * 60 * 60_000

const stored = () => v.parse(v.fallback(v.array(Attempt), []), parseJson(localStore.read(PLACE) ?? ''))
const without = (attempts: Attempt[], { key }: Attempt) => attempts.filter(other => other.key !== key)

/** What this tab has heard of. Another may have learned the outcome since: sending it once more tells it here, too. */
export const attempts = shallowRef<Attempt[]>([])

/** Also what other tabs have sent. */
export function readAttempts(): Attempt[] {
  const known = attempts.value
  const others = stored().filter(({ key }) => !known.some(attempt => attempt.key === key))
  attempts.value = [...known, ...others].filter(({ at }) => Date.now() - at < KEPT_MS)
  return attempts.value
}

export const isSame = (one: Broadcast, other: Broadcast) =>
  (['target', 'title', 'body', 'url'] as const).every(field => one[field] === other[field])

/** The unconfirmed attempt at the same broadcast, or a new one. */
export const attemptAt = (broadcast: Broadcast, adminId: string): Attempt =>
  readAttempts().find(attempt => attempt.adminId === adminId && isSame(attempt.broadcast, broadcast)) ?? {
    key: generateUuidV4(),
    adminId,
    at: Date.now(),
    isOpen: false,
    broadcast,
  }

export function keepAttempt(attempt: Attempt) {
  attempts.value = [...without(attempts.value, attempt), attempt]
  localStore.write(PLACE, JSON.stringify([...without(stored(), attempt), attempt]))
}

export function forgetAttempt(attempt: Attempt) {
  attempts.value = without(attempts.value, attempt)
  localStore.write(PLACE, JSON.stringify(without(stored(), attempt)))
}

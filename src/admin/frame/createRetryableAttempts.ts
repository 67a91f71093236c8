import { shallowRef } from 'vue'
import * as v from 'valibot'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { isUnclear } from './adminFailures'

/** Later the same means something new. */
const KEPT_MS = 24 * 60 * 60_000
const isRecent = ({ at }: { at: number }) => Date.now() - at < KEPT_MS

export interface Attempt<Matter> {
  key: string
  adminId: string
  at: number
  /** It may have been done. False: the service has refused it. */
  isOpen: boolean
  matter: Matter
}

/**
 * What was sent and never confirmed. Whoever sends it again does so with its first key, in whichever tab and after
 * whatever was closed or loaded anew: by the key the service knows it, and does it only once. The storage holds the
 * attempts of every administrator who signs in here.
 */
export function createRetryableAttempts<Matter>(place: string, matter: v.GenericSchema<Matter>) {
  const Attempts = v.array(
    v.object({ key: v.string(), adminId: v.string(), at: v.number(), isOpen: v.boolean(), matter }),
  )
  const stored = (): Attempt<Matter>[] =>
    v.parse(v.fallback(Attempts, []), parseJson(localStore.read(place) ?? '')).filter(isRecent)
  const textOf = ({ adminId, matter: wanted }: Pick<Attempt<Matter>, 'adminId' | 'matter'>) =>
    JSON.stringify([adminId, v.parse(matter, wanted)])
  const without = (attempts: Attempt<Matter>[], attempt: Attempt<Matter>) =>
    attempts.filter(other => textOf(other) !== textOf(attempt))

  /** What this tab has heard of. Another may have learned the outcome since: sending it once more tells it here, too. */
  const all = shallowRef<Attempt<Matter>[]>([])

  /** Also what other tabs have sent. */
  function read(): Attempt<Matter>[] {
    const known = all.value.filter(isRecent)
    all.value = [...known, ...known.reduce(without, stored())]
    return all.value
  }

  /** The unconfirmed attempt at the same matter, or a new one. */
  const at = (wanted: Matter, adminId: string): Attempt<Matter> =>
    read().find(attempt => textOf(attempt) === textOf({ adminId, matter: wanted })) ?? {
      key: generateUuidV4(),
      adminId,
      at: Date.now(),
      isOpen: false,
      matter: wanted,
    }

  function keep(attempt: Attempt<Matter>) {
    all.value = [...without(all.value, attempt), attempt]
    localStore.write(place, JSON.stringify([...without(stored(), attempt), attempt]))
  }

  function forget(attempt: Attempt<Matter>) {
    all.value = without(all.value, attempt)
    localStore.write(place, JSON.stringify(without(stored(), attempt)))
  }

  /** Sends it with the same key until its outcome is known. Whoever asks people first what has become of it brings one. */
  async function send<Reply>(
    matter: Matter,
    adminId: string,
    deliver: (attempt: Attempt<Matter>) => Promise<Reply>,
    key?: string,
  ): Promise<Reply> {
    const before = at(matter, adminId)
    const attempt = { ...before, key: key ?? before.key }
    // Noted before it goes out: the page may end before the reply comes.
    keep({ ...attempt, isOpen: true })
    const reply = await deliver(attempt).catch((failure: unknown) => {
      if (!isUnclear(failure)) keep(attempt)
      throw failure
    })
    forget(attempt)
    return reply
  }

  /** Something has happened since that makes whatever was left open a thing of the past. */
  function forgetAll() {
    all.value = []
    localStore.remove(place)
  }

  return { all, read, at, send, forgetAll }
}

import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { useKnownUser } from '@/server/auth/useKnownUser'

/** A place that somebody has gone to or has kept. */
export const placeFields = { lat: v.number(), lon: v.number(), name: v.string() }

/**
 * A list that somebody keeps on this device. Another account's list is put aside, and is back when its owner is. Whatever
 * else is stored there reads as empty, and broken entries are left out.
 */
export function createStoredList<Entry>(key: string, entry: v.GenericSchema<Entry>) {
  const owned = `${key}_owner`

  /** A list that is nobody's belongs to whoever comes first. */
  function takeOver() {
    const id = useKnownUser().value?.id
    const owner = localStore.read(owned)
    if (!id || owner === id) return
    if (owner) {
      move(key, `${key}_${owner}`)
      move(`${key}_${id}`, key)
    }
    localStore.write(owned, id)
  }

  return {
    read(): Entry[] {
      takeOver()
      const stored = parseJson(localStore.read(key))
      return Array.isArray(stored) ? stored.filter((value): value is Entry => v.is(entry, value)) : []
    },
    /** Whether it is kept now. */
    write(entries: readonly Entry[]): boolean {
      takeOver()
      return localStore.write(key, JSON.stringify(entries))
    },
    clear: () => localStore.remove(key),
  }
}

/** First away, then there: a full storage has no room for both. */
function move(from: string, to: string) {
  const text = localStore.read(from)
  if (text && localStore.remove(from)) localStore.write(to, text)
}

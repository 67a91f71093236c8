import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { takeOverPlaces } from '@/server/ownedPlaces'

/** A place that somebody has gone to or has kept. */
export const placeFields = { lat: v.number(), lon: v.number(), name: v.string() }

/** A list that somebody keeps on this device. Whatever else is stored there reads as empty, and broken entries are left out. */
export function createStoredList<Entry>(key: string, entry: v.GenericSchema<Entry>) {
  function takeOver() {
    const id = useKnownUser().value?.id
    if (id) takeOverPlaces(key, id)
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

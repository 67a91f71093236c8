import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'

/** A list that is kept on the device. Whatever else is stored there reads as empty, and broken entries are left out. */
export function storedList<Entry>(key: string, entry: v.GenericSchema<unknown, Entry>) {
  return {
    read(): Entry[] {
      const stored = parseJson(localStore.read(key))
      return Array.isArray(stored) ? stored.filter((value): value is Entry => v.is(entry, value)) : []
    },
    /** Whether it is kept now. */
    write: (entries: readonly Entry[]) => localStore.write(key, JSON.stringify(entries)),
    clear: () => localStore.remove(key),
  }
}

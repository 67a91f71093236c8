import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'

/** More of it would leave too little room for everything else that the device keeps. */
const LONGEST = 1_000_000

/** One record that is kept on the device. What can't be used any more is removed as soon as somebody reads it. */
export function createStoredRecord<Entry>(key: string, schema: v.GenericSchema<unknown, Entry>) {
  return {
    read(isWanted: (entry: Entry) => boolean = () => true): Entry | null {
      const text = localStore.read(key)
      if (!text) return null
      const { success, output } = v.safeParse(schema, parseJson(text))
      if (success && isWanted(output)) return output
      localStore.remove(key)
      return null
    },
    /** Whether it is kept now. Fields that the schema doesn't know are left out. */
    write(entry: unknown): boolean {
      const { success, output } = v.safeParse(schema, entry)
      const text = success ? JSON.stringify(output) : ''
      return success && text.length <= LONGEST && localStore.write(key, text)
    },
    clear: () => localStore.remove(key),
  }
}

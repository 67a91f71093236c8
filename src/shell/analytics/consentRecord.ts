import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'

const STORAGE_KEY = 'kivrel.optional-analytics.v1'

const StoredConsent = v.pipe(
  v.string(),
  v.parseJson(),
  v.strictObject({ revision: v.literal(1), choice: v.picklist(['accepted', 'declined']) }),
)

export type ConsentChoice = 'unknown' | 'accepted' | 'declined'
export type ConsentDecision = Exclude<ConsentChoice, 'unknown'>

/** What has been chosen on this device; whatever can't be read is no choice. */
export function readStoredConsent(): ConsentChoice {
  const { success, output } = v.safeParse(StoredConsent, localStore.read(STORAGE_KEY))
  return success ? output.choice : 'unknown'
}

/** The choice that holds on this page: the newest of all tabs. What the storage doesn't take is a refusal here. */
export function createAnalyticsConsentRecord() {
  let isUnsaved = false
  const read = (): ConsentChoice => (isUnsaved ? 'declined' : readStoredConsent())

  return {
    read,

    /** Whether the choice is stored. */
    write(choice: ConsentDecision): boolean {
      isUnsaved = !localStore.write(STORAGE_KEY, JSON.stringify({ revision: 1, choice }))
      return !isUnsaved
    },

    /** Whether another tab has changed it, or cleared the storage. */
    isChangedBy: ({ storageArea, key }: StorageEvent): boolean =>
      storageArea === localStorage && (key === null || key === STORAGE_KEY),
  }
}

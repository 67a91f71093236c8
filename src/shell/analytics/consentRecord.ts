import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'

const STORAGE_KEY = 'kivrel.optional-analytics.v1'

const StoredConsent = v.pipe(
  v.string(),
  v.parseJson(),
  v.strictObject({ revision: v.literal(1), choice: v.picklist(['accepted', 'declined']) }),
)

export type ConsentChoice = 'unknown' | 'accepted' | 'declined'
export type Decision = Exclude<ConsentChoice, 'unknown'>

/** What has been chosen on this device; whatever can't be read is no choice. */
export function readStoredConsent(): ConsentChoice {
  const { success, output } = v.safeParse(StoredConsent, localStore.read(STORAGE_KEY))
  return success ? output.choice : 'unknown'
}

/** The choice that holds on this page. */
export function createAnalyticsConsentRecord() {
  let choice = readStoredConsent()

  return {
    /** A refusal holds until the visitor agrees here, whatever the storage says. */
    read() {
      if (choice !== 'declined') choice = readStoredConsent()
      return choice
    },

    /** Whether the choice is stored. An acceptance that isn't is a refusal. */
    write(chosen: Decision): boolean {
      choice = 'declined'
      const isStored = localStore.write(STORAGE_KEY, JSON.stringify({ revision: 1, choice: chosen }))
      if (isStored) choice = chosen
      return isStored
    },

    /** Whether another tab has taken the consent away. One that is given there isn't given here. */
    isEndedBy({ storageArea, key }: StorageEvent): boolean {
      if (storageArea !== localStorage || (key !== null && key !== STORAGE_KEY)) return false
      return choice !== 'accepted' || readStoredConsent() !== 'accepted'
    },
  }
}

import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { PREFERENCES_REVISION_PATTERN } from '@/server/api/endpoints/assistant'
import { mergedFields } from '@/server/api/replies'

/* What the service allows, and what the person does. What is missing permits nothing. */

const text = (most: number) => v.pipe(v.string(), v.minLength(1), v.maxLength(most))
const optionalText = (most = 128) => v.fallback(v.nullish(text(most), null), null)
/** Only a plain yes permits anything. */
const flag = v.fallback(v.boolean(), false)
/** Each of its fields may be missing, and so may all of it. */
const part = <Entries extends v.ObjectEntries>(entries: Entries) =>
  v.fallback(v.object(entries), v.parse(v.object(entries), {}))

const switches = {
  assistantEnabled: flag,
  voiceEnabled: flag,
  historyEnabled: flag,
  profileEnabled: flag,
  contactsEnabled: flag,
}

const Status = defineContract(
  'ASSISTANT_STATUS_INVALID',
  object({
    /** A change names it. */
    revision: v.pipe(v.string(), v.regex(PREFERENCES_REVISION_PATTERN)),
    consent: object({
      requiredVersion: text(64),
      requiredBindingRevision: v.pipe(v.string(), v.regex(/^[\da-f]{64}$/)),
      dataPolicyRevision: text(128),
      current: flag,
    }),
    liveVoice: part({ available: flag }),
    voiceConsent: part({ requiredRevision: optionalText(), current: flag }),
    entitlementEligible: flag,
    entitlement: part({ code: optionalText(96) }),
    /** The person's own switches. */
    preferences: part({ ...switches, consentVersion: optionalText(64) }),
    /** What is in force. All features ask this, never the switches. */
    authorized: part(switches),
    operational: part({ available: flag, reason: optionalText(96) }),
    /** Who else reads the questions. */
    provider: v.fallback(v.nullable(v.literal('openai')), null),
  }),
)
export type AssistantCapabilityStatus = ReturnType<typeof Status.read>

export const parseAssistantStatus = (reply: unknown): AssistantCapabilityStatus =>
  Status.read(mergedFields(reply).assistant)

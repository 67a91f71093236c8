import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { fingerprint } from '../fingerprint'
import { premiumStatus } from '../profile/premium'
import type { State, User } from '../state'
import { refusal } from './refusals'
import { forgetTurns } from './turn'

/** The words that people agree to. */
export const terms = '2026-01'
const bindingRevision = fingerprint(`kivrel-assistant-${terms}`)

const allOff = {
  assistantEnabled: false,
  voiceEnabled: false,
  historyEnabled: false,
  profileEnabled: false,
  contactsEnabled: false,
}

/** What somebody lets the assistant do. */
export interface AssistantSettings {
  user_id: string
  entitled: boolean
  /** Counts the changes; null while nothing is stored. */
  changes: number
  revision: string
  switches: typeof allOff
  /** The terms that were accepted for questions, and those for live talks. */
  consentVersion: string | null
  liveVoiceConsent: string | null
}

const nothingStored = {
  changes: 0,
  revision: 'kv-assistant-pref-absent',
  switches: allOff,
  consentVersion: null,
  liveVoiceConsent: null,
}

export const Preferences = v.strictObject({
  assistant_enabled: v.optional(v.boolean()),
  consent_version: v.optional(v.string()),
  consent_binding_revision: v.optional(v.string()),
  voice_enabled: v.optional(v.boolean()),
  history_enabled: v.optional(v.boolean()),
  profile_enabled: v.optional(v.boolean()),
  contacts_enabled: v.optional(v.boolean()),
  live_voice_consent: v.optional(v.object({ enabled: v.boolean(), revision: v.optional(v.string()) })),
})

export function settingsOf(state: State, user: User): AssistantSettings {
  const stored = state.assistantSettings.get(user.id)
  return stored ?? { user_id: user.id, entitled: true, ...nothingStored }
}

/** Keeps settings that have changed, under a new revision. */
export function storeChange(
  state: State,
  before: AssistantSettings,
  change: Partial<Pick<AssistantSettings, 'switches' | 'consentVersion' | 'liveVoiceConsent'>>,
) {
  const changes = before.changes + 1
  const revision = `kv-assistant-pref-${changes}-${randomUUID()}`
  state.assistantSettings.set(before.user_id, { ...before, ...change, changes, revision })
}

/** Changes what was sent, unless another device has changed something since `seen`. */
export function changeSettings(
  state: State,
  user: User,
  { live_voice_consent: liveVoice, ...wanted }: v.InferOutput<typeof Preferences>,
  seen: string | undefined,
) {
  const before = settingsOf(state, user)
  if (seen !== `"${before.revision}"`) throw refusal('ASSISTANT_PREFERENCE_CONFLICT')
  const wantsMore = Object.values({ ...wanted, live: liveVoice?.enabled }).includes(true)
  if (wantsMore && !before.entitled) throw refusal('ASSISTANT_ENTITLEMENT_REQUIRED')
  const isAgreed = wanted.consent_version === terms && wanted.consent_binding_revision === bindingRevision
  const isLiveAgreed = liveVoice?.revision === terms
  if ((wanted.assistant_enabled && !isAgreed) || (liveVoice?.enabled && !isLiveAgreed)) {
    throw refusal('ASSISTANT_CONSENT_REQUIRED')
  }

  const { switches } = before
  const { assistant_enabled: agreed } = wanted
  storeChange(state, before, {
    switches: {
      assistantEnabled: agreed ?? switches.assistantEnabled,
      voiceEnabled: wanted.voice_enabled ?? switches.voiceEnabled,
      historyEnabled: wanted.history_enabled ?? switches.historyEnabled,
      profileEnabled: wanted.profile_enabled ?? switches.profileEnabled,
      contactsEnabled: wanted.contacts_enabled ?? switches.contactsEnabled,
    },
    ...(agreed !== undefined && { consentVersion: agreed ? terms : null }),
    ...(liveVoice && { liveVoiceConsent: liveVoice.enabled ? terms : null }),
  })
  if (agreed === false || wanted.history_enabled === false) forgetTurns(state, user)
}

export function purgeSettings(state: State, user: User) {
  state.assistantSettings.set(user.id, { ...settingsOf(state, user), ...nothingStored })
  forgetTurns(state, user)
}

/** All that the client learns of somebody's assistant. */
export function statusOf(state: State, user: User) {
  const { entitled, revision, switches, consentVersion, liveVoiceConsent } = settingsOf(state, user)
  const { assistantAvailable, liveVoiceAvailable } = state.config
  const provider = premiumStatus(user) === 'diamond' ? 'openai' : 'none'
  const isAllowed = entitled && consentVersion === terms && switches.assistantEnabled
  return {
    revision,
    consent: {
      requiredVersion: terms,
      requiredBindingRevision: bindingRevision,
      dataPolicyRevision: terms,
      current: consentVersion === terms,
    },
    liveVoice: { available: provider === 'openai' && liveVoiceAvailable },
    voiceConsent: { requiredRevision: terms, current: liveVoiceConsent === terms },
    entitlementEligible: entitled,
    entitlement: { code: entitled ? null : 'ASSISTANT_ENTITLEMENT_REQUIRED' },
    preferences: { ...switches, consentVersion },
    authorized: isAllowed ? switches : allOff,
    operational: {
      available: assistantAvailable,
      reason: assistantAvailable ? null : 'ASSISTANT_RUNTIME_DISABLED',
    },
    provider,
  }
}

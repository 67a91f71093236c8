import { createHash, randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { premiumStatus } from '../premium'
import { Refusal } from '../refusal'
import type { State, User } from '../state'

/** The words that people agree to. */
const terms = '2026-01'
const bindingRevision = createHash('sha256').update(`kivrel-assistant-${terms}`).digest('hex')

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

function store(state: State, settings: AssistantSettings) {
  state.assistantSettings.set(settings.user_id, settings)
}

export const consentRequired = () =>
  new Refusal(403, 'ASSISTANT_CONSENT_REQUIRED', 'Нужно принять действующие условия помощника')
export const entitlementRequired = () =>
  new Refusal(403, 'ASSISTANT_ENTITLEMENT_REQUIRED', 'Помощник для этого аккаунта недоступен')

/** Changes what was sent, unless another device has changed something since `seen`. */
export function changeSettings(
  state: State,
  user: User,
  { live_voice_consent: liveVoice, ...wanted }: v.InferOutput<typeof Preferences>,
  seen: string | undefined,
) {
  const before = settingsOf(state, user)
  if (seen !== `"${before.revision}"`) {
    throw new Refusal(409, 'ASSISTANT_PREFERENCE_CONFLICT', 'Настройки изменились на другом устройстве')
  }
  const wantsMore = Object.values({ ...wanted, live: liveVoice?.enabled }).includes(true)
  if (wantsMore && !before.entitled) throw entitlementRequired()
  const isAgreed = wanted.consent_version === terms && wanted.consent_binding_revision === bindingRevision
  if (wanted.assistant_enabled && !isAgreed) throw consentRequired()
  if (liveVoice?.enabled && liveVoice.revision !== terms) throw consentRequired()

  const { switches } = before
  const changes = before.changes + 1
  const settings = {
    ...before,
    changes,
    revision: `kv-assistant-pref-${changes}-${randomUUID()}`,
    switches: {
      assistantEnabled: wanted.assistant_enabled ?? switches.assistantEnabled,
      voiceEnabled: wanted.voice_enabled ?? switches.voiceEnabled,
      historyEnabled: wanted.history_enabled ?? switches.historyEnabled,
      profileEnabled: wanted.profile_enabled ?? switches.profileEnabled,
      contactsEnabled: wanted.contacts_enabled ?? switches.contactsEnabled,
    },
  }
  if (wanted.assistant_enabled !== undefined)
    settings.consentVersion = wanted.assistant_enabled ? terms : null
  if (liveVoice) settings.liveVoiceConsent = liveVoice.enabled ? terms : null
  store(state, settings)
  if (wanted.assistant_enabled === false || wanted.history_enabled === false) forgetTurns(state, user)
}

export function purgeSettings(state: State, user: User) {
  store(state, { ...settingsOf(state, user), ...nothingStored })
  forgetTurns(state, user)
}

/** What was asked and answered goes; that there was a question stays, for the daily limit. */
export function forgetTurns(state: State, user: User) {
  for (const turn of state.assistantTurns.values()) {
    if (turn.user_id === user.id) Object.assign(turn, { question: null, answer: null })
  }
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
    entitlement: { code: entitled ? null : entitlementRequired().code },
    preferences: { ...switches, consentVersion },
    authorized: isAllowed ? switches : allOff,
    operational: {
      available: assistantAvailable,
      reason: assistantAvailable ? null : 'ASSISTANT_RUNTIME_DISABLED',
    },
    provider,
  }
}

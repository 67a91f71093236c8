import type { AssistantCapabilityStatus } from './assistantStatus'

/* What somebody lets the assistant do, each on its own or all at once. */

const SWITCHES = ['assistant', 'voice', 'history', 'profile', 'contacts'] as const
type Switch = (typeof SWITCHES)[number]

/** Live talks have a consent of their own, which isn't part of "all". */
export type PermissionId = Switch | 'liveVoice'
export type PermissionIdOrAll = PermissionId | 'all'

const isOn = ({ preferences }: AssistantCapabilityStatus, key: Switch) =>
  preferences[`${key}Enabled` as const]

/** As the person has chosen it; whether it is in force, the service says in `authorized`. */
export function isAllowed(status: AssistantCapabilityStatus, key: PermissionIdOrAll): boolean {
  if (key === 'liveVoice') return status.voiceConsent.current
  if (key === 'all') return status.consent.current && SWITCHES.every(one => isOn(status, one))
  return isOn(status, key)
}

function mayAllow(status: AssistantCapabilityStatus, key: PermissionIdOrAll): boolean {
  const { entitlementEligible, preferences, authorized, provider, voiceConsent } = status
  if (key === 'liveVoice') {
    return provider === 'openai' && authorized.voiceEnabled && voiceConsent.requiredRevision !== null
  }
  return entitlementEligible && (key === 'assistant' || key === 'all' || preferences.assistantEnabled)
}

/** What is allowed can always be taken back. */
export const mayChange = (status: AssistantCapabilityStatus, key: PermissionId) =>
  isAllowed(status, key) || mayAllow(status, key)

export function offeredPermissions({ voiceConsent, provider }: AssistantCapabilityStatus): PermissionId[] {
  const hasLiveVoice = voiceConsent.requiredRevision && (provider === 'openai' || voiceConsent.current)
  return ['assistant', 'voice', ...(hasLiveVoice ? (['liveVoice'] as const) : []), ...SWITCHES.slice(2)]
}

/** The terms are others than those that the person has accepted. */
export const hasOutdatedConsent = (status: AssistantCapabilityStatus) =>
  isAllowed(status, 'assistant') && mayAllow(status, 'assistant') && !status.consent.current

/** Where the terms are to be accepted first, that comes alone. */
export const canAllowAll = (status: AssistantCapabilityStatus) =>
  mayAllow(status, 'all') && !isAllowed(status, 'all') && !hasOutdatedConsent(status)

/** The service keeps the conversation while both of these are on, and deletes it with either. */
const KEEPING: PermissionId[] = ['assistant', 'history']
export const deletesConversation = (status: AssistantCapabilityStatus, key: PermissionId) =>
  KEEPING.includes(key) && KEEPING.every(one => isAllowed(status, one))

export const hasStoredPreferences = (status: AssistantCapabilityStatus) =>
  status.preferences.consentVersion !== null || SWITCHES.some(key => isOn(status, key))

export function buildAssistantPreferenceMutation(
  status: AssistantCapabilityStatus,
  key: PermissionIdOrAll,
  value: boolean,
) {
  if (value && !mayAllow(status, key)) throw new TypeError('Assistant permission is not available')
  const { requiredVersion, requiredBindingRevision } = status.consent
  const consent = { consent_version: requiredVersion, consent_binding_revision: requiredBindingRevision }

  if (key === 'liveVoice') {
    const revision = status.voiceConsent.requiredRevision!
    return { live_voice_consent: value ? { enabled: true, revision } : { enabled: false } }
  }
  if (key === 'all')
    return { ...Object.fromEntries(SWITCHES.map(one => [`${one}_enabled`, true])), ...consent }
  return { [`${key}_enabled`]: value, ...(key === 'assistant' && value && consent) }
}

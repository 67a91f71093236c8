const allOn = {
  assistantEnabled: true,
  voiceEnabled: true,
  historyEnabled: true,
  profileEnabled: true,
  contactsEnabled: true,
}

const status = {
  revision: 'kv-assistant-pref-7-0f3c1a52-9f0e-4c55-8b1a-2d6f6a7b8c9d',
  consent: {
    requiredVersion: '2026-01',
    requiredBindingRevision: 'a'.repeat(64),
    dataPolicyRevision: '2026-01',
    current: true,
  },
  liveVoice: { available: true },
  voiceConsent: { requiredRevision: '2026-01' as string | null, current: true },
  entitlementEligible: true,
  entitlement: { code: null as string | null },
  preferences: { ...allOn, consentVersion: '2026-01' as string | null },
  authorized: allOn,
  operational: { available: true, reason: null as string | null },
  provider: 'openai' as 'openai' | null,
}
type Status = typeof status
type Changes = { [Part in keyof Status]?: Status[Part] extends object ? Partial<Status[Part]> : Status[Part] }

/** Somebody who is allowed everything and allows it, but for some members. */
export function testStatus(changes: Changes = {}): Status {
  const merged = Object.entries(status).map(([name, part]) => {
    const change = changes[name as keyof Status]
    const isRecord = typeof part === 'object' && part !== null && typeof change === 'object'
    return [name, isRecord ? { ...part, ...change } : change === undefined ? part : change]
  })
  return Object.fromEntries(merged)
}

import { expect, it } from 'vitest'
import { parseAssistantStatus } from './assistantStatus'
import { testStatus } from './testStatus'

const REVISION = 'kv-assistant-pref-7-0f3c1a52-9f0e-4c55-8b1a-2d6f6a7b8c9d'
const consent = (changes: object) => ({ consent: { ...testStatus().consent, ...changes } })

it('reads the status wherever the reply holds it', () => {
  const assistant = testStatus()
  expect(parseAssistantStatus({ assistant })).toEqual(assistant)
  expect(parseAssistantStatus({ data: { assistant } })).toEqual(assistant)
  expect(parseAssistantStatus({ assistant: { ...assistant, revision: REVISION.toUpperCase() } })).toBeTruthy()
})

it.each([
  ['no status', null, ''],
  ['a list', [testStatus()], ''],
  ['a count with a leading zero', { revision: REVISION.replace('-7-', '-07-') }, 'revision'],
  ['a count of 11 digits', { revision: REVISION.replace('-7-', '-12345678901-') }, 'revision'],
  ['a UUID of another version', { revision: REVISION.replace('-4c55-', '-1c55-') }, 'revision'],
  ['no terms', consent({ requiredVersion: '' }), 'consent.requiredVersion'],
  [
    'capitals in the digest',
    consent({ requiredBindingRevision: 'A'.repeat(64) }),
    'consent.requiredBindingRevision',
  ],
  ['a short digest', consent({ requiredBindingRevision: 'a'.repeat(63) }), 'consent.requiredBindingRevision'],
])('refuses %s', (_, changes, field) => {
  const assistant = Array.isArray(changes) || !changes ? changes : { ...testStatus(), ...changes }
  expect(() => parseAssistantStatus({ assistant })).toThrow(
    `ASSISTANT_STATUS_INVALID${field && `: ${field}`}`,
  )
})

it('takes whatever is missing or odd for a no', () => {
  const { revision, consent: terms } = testStatus()
  const assistant = {
    revision,
    consent: { ...terms, current: 1 },
    entitlementEligible: 'true',
    preferences: { assistantEnabled: true, voiceEnabled: 'yes', consentVersion: 'x'.repeat(65) },
    authorized: null,
    provider: 'somebody',
  }
  expect(parseAssistantStatus({ assistant })).toMatchObject({
    consent: { current: false },
    liveVoice: { available: false },
    voiceConsent: { requiredRevision: null, current: false },
    entitlementEligible: false,
    preferences: { assistantEnabled: true, voiceEnabled: false, historyEnabled: false, consentVersion: null },
    authorized: { assistantEnabled: false, contactsEnabled: false },
    operational: { available: false, reason: null },
    provider: null,
  })
})

import { expect, it } from 'vitest'
import {
  buildAssistantPreferenceMutation,
  canAllowAll,
  deletesConversation,
  hasOutdatedConsent,
  mayChange,
  offeredPermissions,
  type PermissionId,
} from './permissions'
import { testStatus } from './testStatus'

const allOff = {
  assistantEnabled: false,
  voiceEnabled: false,
  historyEnabled: false,
  profileEnabled: false,
  contactsEnabled: false,
}
const changeable = (status: ReturnType<typeof testStatus>) =>
  offeredPermissions(status).filter(permission => mayChange(status, permission))

it.each<[string, Parameters<typeof testStatus>[0], PermissionId[]]>([
  ['everything that is on', {}, ['assistant', 'voice', 'liveVoice', 'history', 'profile', 'contacts']],
  [
    'first the assistant itself',
    { preferences: allOff, authorized: allOff, voiceConsent: { current: false } },
    ['assistant'],
  ],
  [
    'without access only what is on',
    { entitlementEligible: false, preferences: { ...allOff, historyEnabled: true }, provider: null },
    ['liveVoice', 'history'],
  ],
  [
    'no talks aloud before the voice is in force',
    { authorized: { voiceEnabled: false }, voiceConsent: { current: false } },
    ['assistant', 'voice', 'history', 'profile', 'contacts'],
  ],
])('lets people change %s', (_, changes, permissions) => {
  expect(changeable(testStatus(changes))).toEqual(permissions)
})

it('offers talks aloud only with somebody who can hold them', () => {
  const status = testStatus({ provider: null, voiceConsent: { current: false } })
  expect(offeredPermissions(status)).not.toContain('liveVoice')
})

it.each([
  ['are in force', {}, { renewal: false, all: false }],
  ['have changed', { consent: { current: false } }, { renewal: true, all: false }],
  [
    'were never accepted',
    { consent: { current: false }, preferences: allOff },
    { renewal: false, all: true },
  ],
  [
    'have changed for somebody without access',
    { consent: { current: false }, entitlementEligible: false },
    { renewal: false, all: false },
  ],
])('asks for one consent at a time when the terms %s', (_, changes, { renewal, all }) => {
  const status = testStatus(changes)
  expect([hasOutdatedConsent(status), canAllowAll(status)]).toEqual([renewal, all])
})

it.each<[string, Parameters<typeof testStatus>[0], PermissionId[]]>([
  ['while it is kept', {}, ['assistant', 'history']],
  ['also before changed terms are accepted', { authorized: allOff }, ['assistant', 'history']],
  ['not once it is gone with the assistant', { preferences: { assistantEnabled: false } }, []],
  ['not without a history', { preferences: { historyEnabled: false } }, []],
])('knows what deletes the conversation: %s', (_, changes, permissions) => {
  const status = testStatus(changes)
  expect(offeredPermissions(status).filter(key => deletesConversation(status, key))).toEqual(permissions)
})

const terms = { consent_version: '2026-01', consent_binding_revision: 'a'.repeat(64) }
it.each([
  ['assistant', true, { assistant_enabled: true, ...terms }],
  ['assistant', false, { assistant_enabled: false }],
  ['history', true, { history_enabled: true }],
  ['liveVoice', true, { live_voice_consent: { enabled: true, revision: '2026-01' } }],
  ['liveVoice', false, { live_voice_consent: { enabled: false } }],
  [
    'all',
    true,
    {
      assistant_enabled: true,
      voice_enabled: true,
      history_enabled: true,
      profile_enabled: true,
      contacts_enabled: true,
      ...terms,
    },
  ],
] as const)('names in a change of "%s" to %s what is agreed to', (key, value, body) => {
  expect(buildAssistantPreferenceMutation(testStatus(), key, value)).toEqual(body)
})

it('builds no change that the service would refuse', () => {
  const status = testStatus({ entitlementEligible: false })
  expect(() => buildAssistantPreferenceMutation(status, 'history', true)).toThrow()
  expect(buildAssistantPreferenceMutation(status, 'history', false)).toEqual({ history_enabled: false })
})

import { expect, it } from 'vitest'
import {
  adminSettingsValidationKey,
  cloneAdminSettingsDraft,
  diffAdminSettingsPatch,
  parseAdminSettingsMutation,
  parseAdminSettingsSnapshot,
} from './adminSettingsContract'
import { NEXT_VERSION, settingsReply, VERSION } from './testSettings'

const { settings } = parseAdminSettingsSnapshot(settingsReply())
const { problemTypes } = settings
/** The kinds of trouble, one of them changed. */
const withKind = (changed: number, change: Partial<(typeof problemTypes)[number]>) =>
  problemTypes.map((type, at) => (at === changed ? { ...type, ...change } : type))

it.each([
  ['a member too many', settingsReply({ more: 1 })],
  ['a commission', settingsReply({ commission: 1 })],
  ['a lowest amount above the highest', settingsReply({ minAmount: 500, maxAmount: 400 })],
  ['half a request', settingsReply({ maxRequestsPerDay: 1.5 })],
  ['a strange version of the API', settingsReply({ apiVersion: '1.0' })],
  ['kinds of trouble in another order', settingsReply({ problemTypes: [...problemTypes].reverse() })],
  ['a sign of its own', settingsReply({ problemTypes: withKind(0, { icon: '⛽' }) })],
  ['a version that is none', { ...settingsReply(), version: VERSION.toUpperCase() }],
])('refuses settings with %s', (_, reply) => expect(() => parseAdminSettingsSnapshot(reply)).toThrow())

it('reads what there is to write about, whatever else comes with it', () => {
  const projectEditorialVerifications = [
    { topicKey: 'leads', available: true, verifiedAt: 'today' },
    'nonsense',
    {},
  ]
  expect(parseAdminSettingsSnapshot(settingsReply({ projectEditorialVerifications })).settings).toMatchObject(
    {
      projectEditorialVerifications: [{ topicKey: 'leads', available: true, mediaReady: false, reason: '' }],
    },
  )
})

it('sends only what differs, of the kinds of trouble all', () => {
  const draft = cloneAdminSettingsDraft(settings)
  expect(diffAdminSettingsPatch(draft, settings)).toEqual({ patch: {} })
  draft.problemTypes[2]!.label = 'Колесо'
  draft.minAmount = 100.5
  expect(diffAdminSettingsPatch(draft, settings)).toEqual({
    patch: { minAmount: 100.5, problemTypes: withKind(2, { label: 'Колесо' }) },
  })
})

it.each([
  [{ minAmount: 500, maxAmount: 400 }, 'minAmount', 'amountRange'],
  [{ minAmount: 500, maxAmount: 400, autoCancelHours: 0 }, 'minAmount', 'amountRange'],
  [{ maxAmount: 100_001 }, 'maxAmount', 'amountRange'],
  [{ autoCancelHours: '' }, 'autoCancelHours', 'limitRange'],
  [{ assistantDailyTurnLimit: '' }, 'assistantDailyTurnLimit', 'invalid'],
  [{ problemTypes: withKind(2, { label: ' Колесо' }) }, 'problemTypes.2.label', 'problemLabel'],
  [
    { problemTypes: problemTypes.map(type => ({ ...type, enabled: false })) },
    'problemTypes',
    'problemRequired',
  ],
])('names the field that keeps %j from being saved', (typed, field, key) => {
  const draft = Object.assign(cloneAdminSettingsDraft(settings), typed)
  expect(diffAdminSettingsPatch(draft, settings)).toEqual({ patch: {}, mistake: field })
  expect(adminSettingsValidationKey(field)).toBe(`validation.${key}`)
})

it('takes a save for done only when all of it has come back, and nothing else', () => {
  const sent = { expectedVersion: VERSION, patch: { reportsToBlock: 7, maxAmount: 900 } }
  const reply = {
    ...settingsReply({ reportsToBlock: 7, maxAmount: 900 }),
    version: NEXT_VERSION,
    updatedKeys: ['reportsToBlock', 'maxAmount'],
  }
  expect(parseAdminSettingsMutation(reply, sent)).toMatchObject({
    version: NEXT_VERSION,
    settings: { reportsToBlock: 7 },
  })
  for (const other of [
    { version: VERSION },
    { updatedKeys: ['maxAmount'] },
    { updatedKeys: ['maxAmount', 'reportsToBlock', 'minAmount'] },
    settingsReply({ reportsToBlock: 7 }),
  ]) {
    expect(() => parseAdminSettingsMutation({ ...reply, ...other }, sent)).toThrow()
  }
})

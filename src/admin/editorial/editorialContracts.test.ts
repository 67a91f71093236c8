import { expect, it } from 'vitest'
import {
  isDone,
  isUncertain,
  parseEditorialCadence,
  parseEditorialRun,
  runReasonKey,
} from './editorialContracts'

const id = '00000000-0000-4000-8000-000000000001'
const reply = (changes: object = {}) => ({
  success: true,
  requestId: id,
  state: 'published',
  articleId: 9,
  deliveries: { telegram: { state: 'sent', post: 12 } },
  reason: null,
  ...changes,
})

it.each([
  ['another run', { requestId: id.replace('1', '2') }],
  ['an article without a number', { articleId: 0 }],
  ['a channel that is none', { deliveries: { website: { state: 'sent' } } }],
  ['a list of deliveries', { deliveries: [] }],
  ['a delivery in a strange state', { deliveries: { vk: { state: 'blocked' } } }],
  ['no success', { success: 'true' }],
])('refuses a run with %s', (_, changes) => expect(() => parseEditorialRun(reply(changes), id)).toThrow())

it.each([
  ['weekly_feature_limit', 'limit'],
  ['no_topic', 'notReady'],
  ['slot_already_reserved', undefined],
  ['Daily_limit', undefined],
  ['daily-limit', undefined],
  [7, undefined],
])('gives the reason %s as %s', (reason, key) =>
  expect(runReasonKey(parseEditorialRun(reply({ reason }), id))).toBe(key),
)

it('takes a run for uncertain as long as one channel is', () => {
  const run = parseEditorialRun(reply({ deliveries: { max: { state: 'uncertain' } } }), id)
  expect([isDone(run), isUncertain(run)]).toEqual([true, true])
  expect(isUncertain(parseEditorialRun(reply(), id))).toBe(false)
})

it.each([
  ['none', true],
  [id, true],
  [id.replace('8000', 'A000'), false],
  ['', false],
])('of a cadence with the revision "%s" says whether it can be used: %s', (revision, isFine) => {
  const parse = () => parseEditorialCadence({ success: true, mode: 'regular', revision })
  if (isFine) expect(parse()).toEqual({ mode: 'regular', revision })
  else expect(parse).toThrow('EDITORIAL_CADENCE_INVALID')
})

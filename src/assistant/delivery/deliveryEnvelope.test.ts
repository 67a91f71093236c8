import { expect, it } from 'vitest'
import { parseAssistantDeliveryEnvelope } from './deliveryEnvelope'
import { nestedLists, step, testEnvelope } from './testEnvelope'

const caseId = 'a61c4d27-1f0e-4b53-9c88-0d5e7f1b2a34'
const inputOf = (input: unknown) => ({ proposals: [step('x', input)] })
const values = (count: number) => Array.from({ length: count }, () => 0)
const canonicalOf = (result: object) => parseAssistantDeliveryEnvelope(testEnvelope(result)).canonical
/** An answer that takes so many bytes. */
const ofSize = (bytes: number) => ({ text: 'a'.repeat(bytes - canonicalOf({ text: '' }).length) })

it.each([
  ['nothing to say', { text: '' }],
  ['the last answer of the day', { quota: { remaining: 0 } }],
  ['an answer about a case', { caseReference: { id: caseId, version: 1 } }],
  ['a step that nobody knows yet', { proposals: [step('some.future_kind', null, { risk: 'R4' })] }],
  ['an input of 12 levels', inputOf(nestedLists(12))],
  ['an input of 5000 values', inputOf(values(4999))],
  ['256 KiB', ofSize(262_144)],
])('takes %s', (_, result) => {
  const { assistant } = testEnvelope(result)
  expect(parseAssistantDeliveryEnvelope({ success: true, assistant }).result).toEqual(assistant.result)
})

it.each([
  ['a member too many', { model: 'x' }],
  ['one too many deep inside', { quota: { remaining: 1, total: 30 } }],
  ['no case', { caseReference: null }],
  ['a long reason', { finishReason: 'x'.repeat(81) }],
  ['11 steps', { proposals: Array.from({ length: 11 }, () => step('x', null)) }],
  ['less than no answers left', { quota: { remaining: -1 } }],
  ['half an answer left', { quota: { remaining: 1.5 } }],
  ['a step that would run by itself', { proposals: [step('x', null, { executable: true })] }],
  ['a step of an unknown risk', { proposals: [step('x', null, { risk: 'R5' })] }],
  ['an input of 13 levels', inputOf(nestedLists(13))],
  ['an input of 5001 values', inputOf(values(5000))],
  ['an input that reaches for the prototype', inputOf(JSON.parse('{"__proto__": {}}'))],
  ['a number beyond all numbers', inputOf(JSON.parse('1e999'))],
  ['256 KiB and a byte', ofSize(262_145)],
])('refuses %s', (_, result) => {
  expect(() => parseAssistantDeliveryEnvelope(testEnvelope(result))).toThrow(
    'ASSISTANT_DELIVERY_RESPONSE_INVALID',
  )
})

it.each([
  ['a failure', { success: false }, {}],
  ['another transport', {}, { transportVersion: 'assistant-http-delivery.v2' }],
  ['an answer that nobody waits for', {}, { acknowledgementRequired: false }],
  ['another kind of id', {}, { reservationId: caseId.replace('-4', '-1') }],
])('refuses %s', (_, changes, delivery) => {
  const envelope = { ...testEnvelope({}, delivery), ...changes }
  expect(() => parseAssistantDeliveryEnvelope(envelope)).toThrow('ASSISTANT_DELIVERY_RESPONSE_INVALID')
})

it('gives the same answer the same text, however it was written', () => {
  const { assistant } = testEnvelope({}, { reservationId: caseId.toUpperCase() })
  expect(parseAssistantDeliveryEnvelope({ assistant, success: true }).reservationId).toBe(caseId)
  expect(canonicalOf(inputOf({ b: [{ d: 1, c: 2 }], a: 0 }))).toBe(
    canonicalOf(inputOf({ a: 0, b: [{ c: 2, d: 1 }] })),
  )
})

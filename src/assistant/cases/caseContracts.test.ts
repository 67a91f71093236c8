import { expect, it } from 'vitest'
import {
  createCaseIdempotencyKey,
  normalizeCaseFacts,
  parseAssistanceCaseEnvelope,
  parseAssistanceCaseList,
  parseAssistanceCasePhotoList,
  parseCaseVersion,
} from './caseContracts'

const id = (digit: number) => `0000000${digit}-ABCD-4000-8000-000000000000`
const facts = {
  kind: 'accident',
  description: 'Ударили в крыло',
  city: 'Калининград',
  vehicle: null,
  danger_status: 'no',
}
const at = '2026-12-24T10:00:00.000Z'
const guidance = { source: 'intake_checklist', ai_generated: false }
const given = { ...facts, id: id(1), status: 'draft', version: 3, created_at: at, updated_at: at, guidance }
const one = (more: object) => () =>
  parseAssistanceCaseEnvelope({ success: true, data: { ...given, ...more } })
const list = (data: object[], more: object = {}) =>
  parseAssistanceCaseList({ success: true, data, total: data.length, offset: 0, limit: 50, ...more })

it.each([
  ['blanks don’t count', { description: ' 123456789 ' }, null],
  ['ten characters do', { description: ' 1234567890 ' }, { description: '1234567890' }],
  ['a blank more than the limit allows', { description: 'а'.repeat(4000).padEnd(4033) }, null],
  ['as many blanks as it allows', { description: 'а'.repeat(4000).padEnd(4032) }, {}],
  ['one way to break a line', { description: 'а\r\nб\rв\tгдеёжз' }, { description: 'а\nб\nв\tгдеёжз' }],
  ['an invisible character', { description: 'Ударили\fв крыло' }, null],
  ['another one', { description: 'Ударили\x7fв крыло' }, null],
  ['a sign of two units', { vehicle: '🚗' }, { vehicle: '🚗' }],
  ['a blank text is none', { city: '  ' }, { city: null }],
  ['too short a city', { city: 'К' }, null],
  ['a number', { city: 5 }, null],
  ['a missing field', { city: undefined }, null],
  ['an unknown kind', { kind: 'fire' }, null],
])('takes what people tell of an incident: %s', (_, told, read) => {
  const take = () => normalizeCaseFacts({ ...facts, ...told })
  if (read) expect(take()).toMatchObject(read)
  else expect(take).toThrow(expect.objectContaining({ code: 'CASE_CLIENT_CONTRACT_INVALID' }))
})

it('reads a case with its facts first, as two of them are compared', () => {
  const { guidance: _, ...known } = given
  expect(JSON.stringify(one({})())).toBe(JSON.stringify(known))
  expect(list([given, { ...given, id: id(2) }])).toHaveLength(2)
  expect(list([])).toEqual([])
})

it.each([
  ['data.version', one({ version: 0 })],
  ['data.version', one({ version: 2 ** 31 })],
  ['data.id', one({ id: id(1).replace('-4', '-7') })],
  ['data.id', one({ id: id(1).replace('-8', '-c') })],
  ['data.status', one({ status: 'sent' })],
  ['data.guidance.ai_generated', one({ guidance: { ...guidance, ai_generated: true } })],
  ['data.created_at', one({ created_at: at.padEnd(41) })],
  ['data.updated_at', one({ updated_at: 'вчера' })],
  ['data', () => list([given, given])],
  ['limit', () => list([], { limit: 20 })],
  ['offset', () => list([], { offset: 50 })],
  ['CASE_CLIENT_CONTRACT_INVALID', () => list([given], { total: 2 })],
  ['case_version', () => parseCaseVersion({ success: true, case_version: 1.5 })],
])('refuses a reply for its %s', (field, read) => expect(read).toThrow(field))

it('passes on why the service has refused', () => {
  const refused = { success: false, code: 'CASE_DRAFT_LIMIT' }
  const failure = { code: 'REFUSED', response: { status: 200, data: refused } }
  expect(() => parseAssistanceCaseEnvelope(refused)).toThrow(expect.objectContaining(failure))
})

it('reads the photos of a case', () => {
  const photo = {
    id: id(3),
    mime_type: 'image/jpeg',
    size: 8_388_608,
    width: 2048,
    height: 1,
    created_at: at,
  }
  const read = (data: object[], limit = 6) =>
    parseAssistanceCasePhotoList({ success: true, case_version: 4, limit, data })
  expect(read([photo])).toEqual({ items: [photo], version: 4 })
  expect(() => read([photo], 5)).toThrow('limit')
  expect(() => read([{ ...photo, mime_type: 'image/png' }])).toThrow('mime_type')
  expect(() => read([{ ...photo, width: 2049 }])).toThrow('width')
})

it('makes keys that nobody can guess', () =>
  expect(createCaseIdempotencyKey()).toMatch(/^case\.[\da-f]{32}$/))

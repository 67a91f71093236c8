import * as v from 'valibot'
import { expect, it } from 'vitest'
import { hasCode } from './codedError'
import { defineContract, eitherCaseObject, object, uuid } from './defineContract'

const Friends = defineContract(
  'FRIENDS_CONTRACT_INVALID',
  object({ success: v.literal(true), data: v.array(object({ id: uuid, name: v.string() })) }),
)
const anna = { id: '00000000-0000-4000-8000-000000000001', name: 'Анна' }

it('gives the checked reply', () => {
  expect(Friends.parse({ success: true, data: [anna] }).data[0]?.name).toBe('Анна')
})

it.each([
  ['a refused reply', { success: false, data: [] }, 'FRIENDS_CONTRACT_INVALID: success'],
  ['a missing list', { success: true }, 'FRIENDS_CONTRACT_INVALID: data'],
  [
    'a broken id',
    { success: true, data: [anna, { ...anna, id: 'x' }] },
    'FRIENDS_CONTRACT_INVALID: data.1.id',
  ],
  ['a list for a record', { success: true, data: [[]] }, 'FRIENDS_CONTRACT_INVALID: data.0'],
  ['no record at all', '<html>', 'FRIENDS_CONTRACT_INVALID'],
])('refuses %s', (_, reply, message) => {
  try {
    Friends.parse(reply)
    expect.unreachable()
  } catch (error) {
    expect(hasCode(error, 'FRIENDS_CONTRACT_INVALID')).toBe(true)
    expect((error as Error).message).toBe(message)
  }
})

it.each([
  [{ helper_id: null, helperId: 'igor' }, 'igor'],
  [{ helper_id: 'igor', helperId: null }, 'igor'],
  [{ helper_id: null }, null],
  [{ helperId: null }, null],
  [{ helper_id: 'igor', helperId: 'anna' }, undefined],
])('reads a name that has two spellings in %j', (given, helper_id) =>
  expect(v.parse(eitherCaseObject({ helper_id: v.nullish(v.string()) }), given)).toEqual({ helper_id }),
)

it.each([
  [{ latitude: '54.7', lat: 1 }, '54.7'],
  [{ latitude: null, lat: 0 }, 0],
  [{ place: [54.7, 20.5] }, 54.7],
  [{ latitude: null }, null],
])('finds a field under its other names in %j', (given, latitude) => {
  const first = ({ place }: Record<string, unknown>) => [place].flat()[0]
  const Place = eitherCaseObject({ latitude: v.nullish(v.unknown()) }, { latitude: ['lat', first] })
  expect(v.parse(Place, given)).toEqual({ latitude })
})

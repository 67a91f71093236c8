import { expect, it } from 'vitest'
import { accepted, acknowledged, envelopeOf, mergedFields, readReplyContent, readReplyList } from './replies'

const anna = { id: 'anna' }

it.each([
  ['the reply itself', anna],
  ['data', { success: true, data: anna }],
  ['the data in data', { data: { success: true, data: anna } }],
  ['a name of its own', { success: true, user: anna, count: 1 }],
  ['a name in data', { data: { user: anna, count: 1 } }],
])('finds a record in %s', (_, reply) => expect(readReplyContent(reply, 'user')).toEqual(anna))

it.each([
  ['the reply itself', [anna]],
  ['data', { success: true, data: [anna], count: 1 }],
  ['the data in data', { data: { data: [anna] } }],
  ['a name of its own', { people: [anna] }],
  ['a name in data', { success: true, data: { people: [anna], friends: [] } }],
])('finds a list in %s', (_, reply) => expect(readReplyList(reply, 'people')).toEqual([anna]))

it('finds fields in data and around it', () => {
  const reply = { success: true, id: 'anna', data: { city: 'Тверь', data: { age: 30 } } }
  expect(mergedFields(reply)).toMatchObject({ success: true, id: 'anna', city: 'Тверь', age: 30 })
})

it('finds the reply with a success in the data of one without', () => {
  for (const reply of [{ success: true, data: anna }, { success: false }]) {
    expect(envelopeOf({ data: reply })).toBe(reply)
    expect(envelopeOf(reply)).toBe(reply)
  }
  expect(envelopeOf(anna)).toBeUndefined()
})

it('tells a reply without a list from one with an empty list', () => {
  expect(readReplyList({ success: true })).toBeUndefined()
  expect(readReplyList({ success: true, data: [] })).toEqual([])
})

it.each([
  ['itself', { success: false, message: 'Заявка закрыта', data: [] }],
  ['in its data', { success: true, data: { success: false, message: 'Заявка закрыта' } }],
])('takes a reply that says no %s for a failure, with its words', (_, reply) => {
  for (const read of [accepted, acknowledged, readReplyContent, mergedFields, readReplyList]) {
    expect(() => read(reply)).toThrow(
      expect.objectContaining({
        response: expect.objectContaining({ data: expect.objectContaining({ message: 'Заявка закрыта' }) }),
      }),
    )
  }
})

it('takes a step for done once the reply or its data says so, and not before', () => {
  acknowledged({ success: true })
  acknowledged({ data: { success: true } })
  for (const reply of [undefined, '', {}, { success: 'true' }, { data: { id: 'anna' } }]) {
    expect(() => acknowledged(reply)).toThrow('not confirmed')
  }
  const response = { status: 200, data: { error: 'Слишком часто' } }
  expect(() => acknowledged(response.data)).toThrow(expect.objectContaining({ response }))
})

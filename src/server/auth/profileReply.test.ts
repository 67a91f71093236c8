import { expect, it } from 'vitest'
import { unwrapProfileResponse } from './profileReply'

const data = { notify_sound: false }

it.each([
  ['its data', { success: true, data }],
  ['a reply that was wrapped once more', { data: { success: true, data } }],
  ['the same with two confirmations', { success: true, data: { success: true, data } }],
])('reads what was changed from %s', (_, reply) => expect(unwrapProfileResponse(reply)).toEqual(data))

it.each([
  ['names no fields', { success: true }, 'Некорректный ответ обновления профиля'],
  ['confirms nothing', { data }, 'Некорректный ответ обновления профиля'],
  ['refuses', { success: false, data }, 'REFUSED'],
  ['refuses inside', { success: true, data: { success: false } }, 'REFUSED'],
])('fails over a reply that %s', (_, reply, reason) => {
  expect(() => unwrapProfileResponse(reply)).toThrow(reason)
})

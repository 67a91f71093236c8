import { expect, it } from 'vitest'
import { isChangeSaved, readSavedFields } from './profileReply'

const sound = { notify_sound: false }
const radius = { help_radius_km: 25 }

it.each([
  ['its data', sound, { success: true, data: sound }, sound],
  ['a reply that was wrapped once more', sound, { data: { success: true, data: sound } }, sound],
  ['one with two confirmations', sound, { success: true, data: { success: true, data: sound } }, sound],
  ['nothing but a yes', radius, { success: true }, radius],
  ['the record as it was', radius, { success: true, data: { help_radius_km: 10 } }, radius],
  ['the value as text', radius, { data: { help_radius_km: '25' } }, radius],
])('reads what was saved from %s', (_, changes, reply, saved) => {
  expect(readSavedFields(reply, changes)).toEqual(saved)
  expect(isChangeSaved(reply, changes)).toBe(true)
})

const UNREADABLE = 'Некорректный ответ обновления профиля'
it.each([
  ['does not repeat what it must', sound, { success: true }, UNREADABLE],
  ['says neither yes nor no', radius, {}, UNREADABLE],
  ['refuses', sound, { success: false, data: sound }, 'REFUSED'],
  ['refuses inside', radius, { success: true, data: { success: false } }, 'REFUSED'],
])('fails over a reply that %s', (_, changes, reply, reason) => {
  expect(() => readSavedFields(reply, changes)).toThrow(reason)
})

it('takes the old value for a refusal where the service must repeat the new one', () => {
  expect(isChangeSaved({ success: true, data: { notify_sound: true } }, sound)).toBe(false)
})

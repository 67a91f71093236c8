import { expect, it } from 'vitest'
import { parseBroadcastResult, readBroadcastForm } from './broadcastContract'

const form = { target: 'all', title: ' Гололёд ', body: ' Не торопитесь ', url: '' } as const

it('sends what was written, without the blanks around it', () =>
  expect(readBroadcastForm({ ...form, url: ' /map ' })).toEqual({
    broadcast: { target: 'all', title: 'Гололёд', body: 'Не торопитесь', url: '/map' },
  }))

it.each([
  ['title', { title: '  ' }],
  ['title', { title: 'я'.repeat(121) }],
  ['body', { body: '' }],
  ['body', { body: 'я'.repeat(501) }],
  ['url', { url: 'https://shop.example/map' }],
  ['url', { url: '/admin/users' }],
  ['url', { url: '/chat/1/2' }],
])('finds the %s wrong in %o', (wrong, changes) =>
  expect(readBroadcastForm({ ...form, ...changes })).toMatchObject({ wrong }),
)

const sent_at = '2026-12-24T12:00:00Z'
const result = { target: 'all', recipients: 6, delivered: 2, failed: 1, invalidTokens: 1, sent_at }

it('counts as unconfirmed what was cut short, too', () =>
  expect(parseBroadcastResult({ ...result, unknown: 2, not_attempted: 1 }, 'all').unconfirmed).toBe(3))

it.each([
  ['counts that don’t add up', {}],
  ['more invalid devices than failures', { recipients: 3, invalidTokens: 2 }],
  ['the result of another audience', { recipients: 3, target: 'helpers' }],
])('refuses %s', (_, changes) =>
  expect(() => parseBroadcastResult({ ...result, ...changes }, 'all')).toThrow(),
)

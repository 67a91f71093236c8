/*
 * Sends broadcasts through a running service and checks the reported counts and what a person
 * hears. The expected numbers rest on the people and phones that serviceForTest begins with, so a
 * change to those data changes them.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

const account = { username: 'kirill', password: 'Kivrel-admin-2026' }
const message = { title: 'Гололёд', body: 'Не торопитесь', url: '' }

// Phones are counted, not messages: for "all", 4 recipients are 3 delivered and 1 failed, and the
// failed one is the invalid token.
it.each([
  ['all', { recipients: 4, delivered: 3, failed: 1, invalidTokens: 1 }],
  ['helpers', { recipients: 1, delivered: 1, failed: 0, invalidTokens: 0 }],
  ['users_with_requests', { recipients: 1, delivered: 1, failed: 0, invalidTokens: 0 }],
])('reaches the phones of %s', async (target, counts) => {
  const { call } = await serviceForTest()
  const { token } = (await call('POST', '/admin/login', { body: account })).body
  const sent = await call('POST', '/admin/notifications/send', { token, body: { ...message, target } })
  expect(sent.body).toMatchObject({ success: true, target, ...counts, unknown: 0, not_attempted: 0 })
})

it('writes once to people, however often the same attempt is made', async () => {
  const { call, join } = await serviceForTest()
  const { token } = (await call('POST', '/admin/login', { body: account })).body
  const igor = await join('igor')
  const attempt = { token, body: { ...message, target: 'all' }, headers: { 'Idempotency-Key': 'one' } }
  // Both requests start before either is awaited, so the key has to hold for simultaneous attempts
  // too.
  const replies = [1, 2].map(() => call('POST', '/admin/notifications/send', attempt))
  const [first, second] = await Promise.all(replies)
  // The body contains sent_at, so the second reply has to repeat the first one, not report a new
  // sending.
  expect(second!.body).toEqual(first!.body)
  expect(await igor.heard()).toMatchObject([['notification', { title: 'Гололёд', body: 'Не торопитесь' }]])
})

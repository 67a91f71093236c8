import { beforeEach, expect, it, vi } from 'vitest'
import { stubTabLocks } from '@/lib/testTabLocks'
import {
  classifyPremiumRedemptionOutcome,
  isPremiumRedemptionPersistenceError,
  premiumRedemptionReplayStore,
} from './premiumRedemption'

const STORED = 'kivrel:premium-redemption-replay:v1:anna'
const month = { ownerUserId: 'anna', rewardId: 'month' }
const year = { ownerUserId: 'anna', rewardId: 'year' }

beforeEach(() => {
  localStorage.clear()
  stubTabLocks()
})

it('gives every try of every tab one key until the outcome is known', async () => {
  const [tab, other] = [premiumRedemptionReplayStore(), premiumRedemptionReplayStore()]
  const [first, second] = await Promise.all([tab, other].map(store => store.getOrCreateAttempt(month)))
  expect(second).toEqual(first)
  expect(await tab.settleAttempt(first!, 'unknown')).toBe(false)
  expect(await tab.getOrCreateAttempt(month)).toEqual(first)

  const another = await other.getOrCreateAttempt(year)
  expect(await tab.settleAttempt(first!, 'success')).toBe(true)
  expect(premiumRedemptionReplayStore().listPendingAttempts('anna')).toEqual([another])
  expect(await tab.settleAttempt(another, 'permanent-refusal')).toBe(true)
  expect(localStorage).toHaveLength(0)
  expect((await tab.getOrCreateAttempt(month)).idempotencyKey).not.toBe(first!.idempotencyKey)
})

it('remembers a key when the storage is emptied before the next try', async () => {
  const store = premiumRedemptionReplayStore()
  const attempt = await store.getOrCreateAttempt(month)
  localStorage.clear()
  expect(await store.getOrCreateAttempt(month)).toEqual(attempt)
})

const twice = ['month', 'year'].map(rewardId => ({ rewardId, idempotencyKey: 'the-same-key' }))
it.each([
  ['is broken', () => localStorage.setItem(STORED, '{"version":1}')],
  [
    'has one key for two rewards',
    () => localStorage.setItem(STORED, JSON.stringify({ version: 1, ownerUserId: 'anna', attempts: twice })),
  ],
  [
    'is full',
    () =>
      vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce(() => {
        throw new DOMException('full', 'QuotaExceededError')
      }),
  ],
  ['has no lock between tabs', () => vi.stubGlobal('navigator', {})],
])('lets nothing be sent when the storage %s', async (_, spoil) => {
  spoil()
  const before = localStorage.getItem(STORED)
  const refusal = await premiumRedemptionReplayStore().getOrCreateAttempt(month).catch(Object)
  expect(isPremiumRedemptionPersistenceError(refusal)).toBe(true)
  expect(localStorage.getItem(STORED)).toBe(before)
})

it('keeps no key for somebody who has signed out meanwhile', async () => {
  const store = premiumRedemptionReplayStore()
  const attempt = store.getOrCreateAttempt(month)
  store.bindOwner('igor')
  await expect(attempt).rejects.toThrow('The premium redemption account changed')
  expect(localStorage).toHaveLength(0)
})

it.each([
  [{ ...month, ownerUserId: ' ' }, 'Premium redemption owner is required'],
  [{ ...month, rewardId: 'a b' }, 'Premium reward id is invalid'],
])('refuses %j', async (of, message) => {
  await expect(premiumRedemptionReplayStore().getOrCreateAttempt(of)).rejects.toThrow(new TypeError(message))
})

it('follows what another tab has settled', async () => {
  const [tab, other] = [premiumRedemptionReplayStore(), premiumRedemptionReplayStore()]
  const attempt = await tab.getOrCreateAttempt(month)
  expect(other.listPendingAttempts('anna')).toEqual([attempt])
  await tab.settleAttempt(attempt, 'success')
  dispatchEvent(new StorageEvent('storage', { key: STORED }))
  expect(other.listPendingAttempts('anna')).toEqual([])
})

it.each([
  [409, '/users/rewards/redeem', 'permanent-refusal'],
  [401, '/users/rewards/redeem', 'unknown'],
  [429, '/users/rewards/redeem', 'unknown'],
  [500, '/users/rewards/redeem', 'unknown'],
  [403, '/auth/refresh', 'unknown'],
  [undefined, '/users/rewards/redeem', 'unknown'],
  [403, '/users/rewards/redeem', 'unknown', '<html>Sign in to the Wi-Fi of the hotel</html>'],
])('takes %s of %s for: %s', (status, url, outcome, data = undefined) => {
  const error = { config: { url }, ...(status && { response: { status, data } }) }
  expect(classifyPremiumRedemptionOutcome(error)).toBe(outcome)
})

import { beforeEach, expect, it, vi } from 'vitest'
import { classifyPremiumRedemptionOutcome, premiumRedemptionReplayStore } from './premiumRedemption'

const of = { ownerUserId: 'anna', rewardId: 'month' }
const stored = () => Object.values(localStorage).join()

beforeEach(() => {
  localStorage.clear()
  let last: Promise<unknown> = Promise.resolve()
  const request = (_name: string, _options: object, task: () => Promise<unknown>) =>
    (last = last.then(task, task))
  vi.stubGlobal('navigator', { locks: { request } })
})

it('gives every try of every tab one key until the outcome is known', async () => {
  const [tab, other] = [premiumRedemptionReplayStore(), premiumRedemptionReplayStore()]
  const [first, second] = await Promise.all([tab.getOrCreateAttempt(of), other.getOrCreateAttempt(of)])
  expect(second.idempotencyKey).toBe(first.idempotencyKey)
  expect(stored()).toContain(first.idempotencyKey)

  expect(await tab.settleAttempt(first, 'unknown')).toBe(false)
  expect(await tab.getOrCreateAttempt(of)).toEqual(first)
  expect(premiumRedemptionReplayStore().listPendingAttempts('anna')).toEqual([first])
  expect(await tab.settleAttempt(first, 'success')).toBe(true)
  expect(localStorage).toHaveLength(0)
  expect((await tab.getOrCreateAttempt(of)).idempotencyKey).not.toBe(first.idempotencyKey)
})

it('lets nothing be sent that it could not keep', async () => {
  const store = premiumRedemptionReplayStore()
  localStorage.setItem('kivrel:premium-redemption-replay:v1:anna', '{"version":1}')
  await expect(store.getOrCreateAttempt(of)).rejects.toThrow('Premium redemption storage is unavailable')
  expect(stored()).toBe('{"version":1}')
  vi.stubGlobal('navigator', {})
  await expect(store.getOrCreateAttempt(of)).rejects.toMatchObject({
    code: 'PREMIUM_REDEMPTION_PERSISTENCE_UNAVAILABLE',
  })
  await expect(store.getOrCreateAttempt({ ...of, rewardId: 'a b' })).rejects.toThrow('reward id is invalid')
})

it.each([
  [409, '/users/rewards/redeem', 'permanent-refusal'],
  [401, '/users/rewards/redeem', 'unknown'],
  [429, '/users/rewards/redeem', 'unknown'],
  [500, '/users/rewards/redeem', 'unknown'],
  [403, '/auth/refresh', 'unknown'],
  [undefined, '/users/rewards/redeem', 'unknown'],
])('takes %s of %s for: %s', (status, url, outcome) => {
  const error = { config: { url }, ...(status && { response: { status } }) }
  expect(classifyPremiumRedemptionOutcome(error)).toBe(outcome)
})

import { afterEach, expect, it, vi } from 'vitest'
import { unsubscribeWebPush } from './unsubscribeWebPush'

afterEach(() => vi.unstubAllGlobals())

const fail = async () => {
  throw new Error('no answer')
}

it.each([
  ['no subscription', async () => null, true],
  ['a subscription that ends', async () => ({ unsubscribe: async () => true }), true],
  ['a subscription that stays', async () => ({ unsubscribe: async () => false }), false],
  ['a subscription that fails', async () => ({ unsubscribe: fail }), false],
  ['an unknown subscription', fail, false],
])('says whether push messages to this browser have ended: %s', async (_, getSubscription, ended) => {
  const notification = { close: vi.fn() }
  const registration = { getNotifications: async () => [notification], pushManager: { getSubscription } }
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => registration } })
  expect(await unsubscribeWebPush()).toBe(ended)
  expect(notification.close).toHaveBeenCalledOnce()
})

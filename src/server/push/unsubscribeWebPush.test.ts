/*
 * Runs `unsubscribeWebPush` against a stubbed `navigator` whose worker registration, subscription
 * and notification behave as each row says.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { unsubscribeWebPush } from './unsubscribeWebPush'

afterEach(() => vi.unstubAllGlobals())

const fail = async () => {
  throw new Error('no answer')
}

// After the label come the lookup of the subscription, what `unregister` answers and the expected
// result. Without a subscription the result is true although `unregister` would say false, since
// it isn't asked.
it.each([
  ['no subscription', async () => null, false, true],
  ['a browser that has none to look for', fail, false, true],
  ['a subscription that ends', async () => ({ unsubscribe: async () => true }), false, true],
  ['one that ends only with its worker', async () => ({ unsubscribe: fail }), true, true],
  ['one that stays', async () => ({ unsubscribe: async () => false }), false, false],
])(
  'says whether push messages to this browser have ended: %s',
  async (_, getSubscription, unregister, ended) => {
    const notification = { close: vi.fn() }
    const registration = {
      getNotifications: async () => [notification],
      pushManager: { getSubscription },
      unregister: async () => unregister,
    }
    vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => registration } })
    expect(await unsubscribeWebPush()).toBe(ended)
    // Notifications are closed before the subscription is looked for, so this holds even where it
    // stays.
    expect(notification.close).toHaveBeenCalledOnce()
  },
)

it('goes on in a browser that forbids workers', async () => {
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration: fail } })
  expect(await unsubscribeWebPush()).toBe(true)
})

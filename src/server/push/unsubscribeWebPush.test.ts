import { expect, it } from 'vitest'
import { unsubscribeWebPush } from './unsubscribeWebPush'

const subscription = (unsubscribe: () => Promise<boolean>) => async () =>
  ({ unsubscribe }) as PushSubscription
const fail = async () => {
  throw new Error('no answer')
}

it.each([
  ['no subscription', async () => null, true],
  ['a subscription that ends', subscription(async () => true), true],
  ['a subscription that stays', subscription(async () => false), false],
  ['a subscription that fails', subscription(fail), false],
  ['an unknown subscription', fail, false],
])('says whether push messages to this browser have ended: %s', async (_, getSubscription, ended) => {
  expect(await unsubscribeWebPush({ deleteProviderToken: fail, getSubscription })).toBe(ended)
})

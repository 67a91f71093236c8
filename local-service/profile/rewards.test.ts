import { expect, it } from 'vitest'
import { PREMIUM_REWARDS } from '../../src/profile/rewards/premiumRewards'
import { parseRedemptionReply, parseRewardsSummary } from '../../src/profile/rewards/rewardsContract'
import { ago, days, idOf } from '../demo'
import { serviceForTest } from '../testing'
import { place } from '../town/places'

const [bronze, silver] = PREMIUM_REWARDS
const order = (rewardId: string, idempotencyKey = 'key-00001') => ({ rewardId, idempotencyKey })

it('gives points for the first help of somebody who was invited, and only for that', async () => {
  const { call, join } = await serviceForTest()
  const anna = await join('anna')
  const rewards = async () => parseRewardsSummary((await anna.call('GET', '/users/rewards')).body)
  const { referralCode } = await rewards()

  const vera = { full_name: 'Вера Орлова', phone: '+79001112233', email: 'vera@kivrel.example' }
  const registration = { ...vera, password: 'Kivrel2026', referral_code: referralCode.toLowerCase() }
  const { user, accessToken: token } = (await call('POST', '/auth/register', { body: registration })).body
    .data
  expect(user.referral_code).not.toBe(referralCode)
  expect(await rewards()).toMatchObject({ referralCount: 3, balance: 750 })

  const { latitude, longitude } = place(1)
  const wish = { problem_type: 'fuel', description: 'Кончился бензин, стою у моста.', amount: 500 }
  for (const points of [['referral_points'], []]) {
    const { data } = (await anna.call('POST', '/help-requests', { ...wish, latitude, longitude })).body
    const offer = await call('POST', `/requests/${data.id}/responses`, { token, body: { message: 'Еду' } })
    await anna.call('POST', `/responses/${offer.body.data.id}/accept`)
    await anna.heard()
    await anna.call('POST', `/help-requests/${data.id}/complete`)
    const notices = (await anna.heard()).filter(([name]) => name === 'notification')
    expect(notices.map(([, notice]) => (notice as { type: string }).type)).toEqual(points)
    expect(await rewards()).toMatchObject({ balance: 800 })
  }
})

it('spends points once for a key, and tells the balance of now when asked again', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const redeem = async (key: string) =>
    (await anna.call('POST', '/users/rewards/redeem', order(bronze.id, key))).body
  const left = (reply: { redemption: { expiresAt: string } }) =>
    Math.round((Date.parse(reply.redemption.expiresAt) - Date.now()) / (60_000 * days))

  const first = await redeem('key-00001')
  expect(parseRedemptionReply(first, bronze)).toMatchObject({ isActive: true, summary: { balance: 450 } })
  const renewed = await redeem('key-00002')
  expect(parseRedemptionReply(renewed, bronze)).toMatchObject({ isActive: true, summary: { balance: 150 } })
  expect([left(first), left(renewed)]).toEqual([30, 60])

  const again = await redeem('key-00001')
  expect(again.redemption).toEqual({ ...first.redemption, idempotent: true })
  expect(parseRedemptionReply(again, bronze)).toMatchObject({ isActive: false, summary: { balance: 150 } })
  const { body } = await anna.call('POST', '/users/rewards/redeem', order(silver.id, 'key-00001'))
  expect(body.code).toBe('IDEMPOTENCY_KEY_CONFLICT')
})

it.each([
  ['anna', order('gold_30d'), 409, 'INSUFFICIENT_POINTS'],
  ['igor', order('silver_30d'), 409, 'PREMIUM_NOT_AN_UPGRADE'],
  ['anna', order('diamond_30d'), 404, 'REWARD_NOT_FOUND'],
  ['anna', order('bronze_30d', 'short'), 400, 'INVALID_IDEMPOTENCY_KEY'],
] as const)('refuses %s %o', async (key, wish, status, code) => {
  const { join, state } = await serviceForTest()
  const answer = await (await join(key)).call('POST', '/users/rewards/redeem', wish)
  expect([answer.status, answer.body.code, state.redemptions]).toEqual([status, code, []])
})

it.each([
  ['what was bought, as long as it is higher', 31, 'gold', ago(-60), 'gold', false],
  ['what was earned, once the other is over', 31, 'gold', ago(1), 'silver', true],
  ['what was earned, where both are equal', 50, 'gold', ago(-60), 'gold', true],
  ['what was given for good', 0, 'diamond', null, 'diamond', true],
] as const)('shows everybody %s', async (_, helps, given, until, status, isPermanent) => {
  const { join, state } = await serviceForTest()
  const user = state.users.get(idOf('igor'))!
  Object.assign(user, { total_helps_given: helps, premium_status: given })
  user.hidden.premium_expires_at = until
  const [igor, anna] = [await join('igor'), await join('anna')]

  const own = parseRewardsSummary((await igor.call('GET', '/users/rewards')).body)
  expect(own.premium).toMatchObject({ status, isPermanent })
  const { helpers } = (await anna.call('GET', '/users/available-helpers')).body
  const seen = [
    (await igor.call('GET', '/auth/me')).body.data.user,
    helpers.find(({ id }: { id: string }) => id === igor.id),
    (await anna.call('GET', '/chats/my')).body.data[0].otherUser,
  ]
  expect(seen.map(({ premium_status }) => premium_status)).toEqual([status, status, status])
})

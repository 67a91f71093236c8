/*
 * Plays the payment and rating routes through from both sides, on a service with seeded people and
 * requests. The first test follows one payment from creation through the payer's and then the
 * receiver's confirmation, and reads the helper's response list between the steps. The second
 * rates one completed request twice. The order of calls matters, since each step changes state
 * that the next expectation reads.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('asks the helper to confirm what the requester has paid, then counts it for both', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  const { body: mine } = await anna.call('GET', '/help-requests/my')
  const help_request_id = mine.data[0].id
  const pay = (amount: number) => anna.call('POST', '/payments/sbp/create', { help_request_id, amount })
  const responses = async () => (await igor.call('GET', '/responses/my')).body

  // The agreed amount is 800, so 700 is turned down and leaves no payment behind.
  expect((await pay(700)).status).toBe(400)
  const { body } = await pay(800)
  const { id } = body.data
  // Creating is repeatable: the same request and amount give the stored payment back, not a second
  // one.
  expect((await pay(800)).body.data.id).toBe(id)
  // The helper has nothing to confirm until the payer says the money was sent.
  expect((await responses()).data[1]).not.toHaveProperty('pendingPaymentId')

  await anna.call('POST', `/payments/${id}/confirm-payer`, { receipt_url: null })
  const { data, stats } = await responses()
  expect(data[1]).toMatchObject({ pendingPaymentId: id, payment_confirmed: false, help_request_id })
  expect(data[1].helpRequest).toMatchObject({ id: help_request_id, user: { id: anna.id } })
  expect(stats).toEqual({ total: 2, pending: 1, accepted: 1, rejected: 0, cancelled: 0 })

  await igor.call('POST', `/payments/${id}/confirm-receiver`)
  const settled = (await responses()).data[1]
  expect([settled.payment_confirmed, settled.pendingPaymentId]).toEqual([true, undefined])
  const totals = await Promise.all([anna, igor].map(who => who.call('POST', '/payments/recalc-stats')))
  expect(totals.map(({ body }) => body.data)).toEqual([
    { total_spent: 800, total_earned: 0 },
    { total_spent: 0, total_earned: 800 },
  ])
})

it('keeps the first of two ratings', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const { body } = await anna.call('GET', '/help-requests/my')
  const path = `/ratings/help-request/${body.data[0].id}`
  const status = async () => (await anna.call('GET', `${path}/status`)).body.data

  expect(await status()).toMatchObject({
    currentUserHasRated: false,
    mutualRatingsComplete: false,
    canRate: true,
  })
  const first = await anna.call('POST', path, { rating: 5, comment: 'Спасибо!' })
  const second = await anna.call('POST', path, { rating: 1, comment: null })

  // The second rating of 1 is dropped: the reply repeats the stored 5 and its comment, marked as a
  // duplicate.
  expect(second.body).toEqual({ ...first.body, duplicate: true })
  expect(await status()).toMatchObject({
    currentUserHasRated: true,
    mutualRatingsComplete: true,
    canRate: false,
  })
})

/*
 * Drives publishing, deletion and reviews through the routes, with a new service for each test. A
 * test plays a channel that accepts, refuses or is slow by setting its outcome in the state, which
 * then decides both sending and withdrawal. What the channels' posts and the article's delivery
 * states hold afterwards is what counts.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const everywhere = { publishToTelegram: true, publishToVK: true, publishToMax: true }

async function open() {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate()
  const channel = (name: string) => state.channels.get(name)!
  const reviewsOf = async (id: number) =>
    (await ask('GET', `/articles/${id}/publication-reviews`)).body.reviews
  async function decide(id: number, decision: object) {
    // A decision has to carry the id, revision and requestId of an open review, so they are read
    // just before. The article needs at least one, and fields of the decision override those read.
    const [{ id: deliveryId, revision, requestId }] = await reviewsOf(id)
    const body = { deliveryId, revision, requestId, links: [], confirmed: true, ...decision }
    return ask('POST', `/articles/${id}/publication-reviews`, body)
  }
  return { ask, state, channel, reviewsOf, decide }
}

it('asks each channel once, and again only by force and when it has answered', async () => {
  const { ask, channel } = await open()
  channel('vk').outcome = 'retryable'
  channel('max').outcome = 'pending'
  const publish = async (body: object) => (await ask('POST', '/articles/6/publish', body)).body
  const first = await publish(everywhere)
  expect(first.article).toMatchObject({ status: 'published', published_to_telegram: true })
  const results = {
    telegram: { success: true, state: 'sent' },
    vk: { success: false, state: 'retryable' },
    max: { success: false, state: 'pending' },
  }
  expect(first.publishResults).toEqual(results)
  channel('vk').outcome = channel('max').outcome = 'sent'
  // Both channels would accept now, but without force the stored states come back unchanged.
  expect((await publish(everywhere)).publishResults).toEqual(results)

  await publish({ publishToTelegram: true, forceTelegram: true })
  await publish({ publishToMax: true, forceMax: true })
  // Telegram has it twice, from the first call and the forced one. VK refused, so nothing was
  // recorded there. MAX took it once as pending, and force can't pass a post that is still on its
  // way.
  expect(['telegram', 'vk', 'max'].map(name => channel(name).posts)).toEqual([[6, 6], [], [6]])
})

it('deletes an article once no channel has it any more', async () => {
  const { ask, state, channel, decide } = await open()
  // The outcome also tells whether a channel lets go of a post, so VK keeps the article here.
  channel('vk').outcome = 'retryable'
  const pending = { success: false, deleted: false, pendingDeletion: true }
  const first = await ask('DELETE', '/articles/1')
  expect([first.status, first.body]).toMatchObject([200, pending])
  expect(first.body.article.deletion_delivery).toMatchObject({
    telegram: { state: 'review' },
    vk: { state: 'retryable', confirmed: 0, remaining: 1 },
  })
  expect((await ask('POST', '/articles/1/publish', everywhere)).body.error).toBe('ARTICLE_DELETION_PENDING')

  channel('vk').outcome = 'sent'
  // VK has let go, but Telegram is still uncertain, and that alone holds up the deletion.
  expect((await ask('DELETE', '/articles/1')).body).toMatchObject(pending)
  // Since deletion was requested, not_received ends as cancelled instead of retryable. No channel
  // holds the article then, so the decision itself completes the deletion.
  const last = await decide(1, { decision: 'not_received' })
  expect(last.body).toMatchObject({ state: 'cancelled', article: null })
  expect(state.articles.has('1')).toBe(false)
  expect((await ask('DELETE', '/articles/8')).body).toEqual({ success: true, articleId: 8, deleted: true })
})

it('believes what somebody has found in a channel, if it fits', async () => {
  const { ask, state, reviewsOf, decide } = await open()
  const link = 'https://telegram.invalid/kivrel/419'
  // The second link has a query, which the check of links turns down with 400. A wrong revision is
  // noticed earlier, so the same links give 409 there.
  const received = { decision: 'received', links: [link, `${link}?single`] }
  expect((await decide(1, received)).status).toBe(400)
  expect((await decide(1, { ...received, revision: 'another' })).status).toBe(409)
  const { body } = await decide(1, { ...received, links: [link, 'https://telegram.invalid/kivrel/420'] })
  expect(body).toMatchObject({ articleId: 1, state: 'sent', article: { published_to_telegram: true } })
  expect(await reviewsOf(1)).toEqual([])

  const [{ id: deliveryId, revision, requestId }] = await reviewsOf(3)
  const poll = {
    deliveryId,
    revision,
    requestId,
    links: [],
    confirmed: true,
    decision: 'poll_received',
    pollId: '7',
  }
  // The first answer settles the review. Its exact repeat gets the stored reply, while another
  // pollId is a different decision on a settled review and gets 409.
  const answers = [poll, poll, { ...poll, pollId: '8' }].map(body =>
    ask('POST', '/articles/3/publication-reviews', body),
  )
  const [first, repeated, other] = await Promise.all(answers)
  expect(first!.body.state).toBe('retryable')
  expect([repeated!.body, other!.status]).toEqual([first!.body, 409])
  // A poll that was found doesn't make the whole article sent; the delivery may go on, hence
  // retryable.
  expect(state.articles.get('3')!.publication_delivery.vk!.state).toBe('retryable')
})

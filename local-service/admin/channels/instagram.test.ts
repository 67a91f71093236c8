/*
 * Drives the Instagram publication endpoints of the local service by real requests and checks both
 * the replies and what they leave in state. The usual path is preview, approve, publish, verify,
 * where each step needs the token or id that an earlier one returned. Tests steer the far side by
 * writing to state directly: connected and outcome of the channel decide whether and how a
 * publication succeeds. Replies are also run through the parsers under src/admin, which ties their
 * shape to what the admin client reads.
 */
import { expect, it } from 'vitest'
import {
  parseInstagramDeliveryStatus,
  parseInstagramPublicationControls,
  parseInstagramPublishResult,
  parseInstagramVerifyResult,
} from '../../../src/admin/instagram/adminInstagramPublicationContract'
import {
  parseInstagramApproval,
  parseInstagramApprovalStatus,
  parseInstagramPreparedPreview,
} from '../../../src/admin/instagram/preview/instagramPreviewContract'
import { serviceForTest } from '../../testing'

const root = '/admin/integrations/instagram'

/** Article 5 has been approved; Instagram is connected. */
async function open() {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate()
  const channel = state.channels.get('instagram')!
  // Without this every first publish would be refused with ACCOUNT_CHANGED, before the pause or
  // the limit is looked at.
  channel.connected = true
  const status = async () => (await ask('GET', `${root}/articles/5/publication`)).body
  // Read once, so that each later publish() names the same approved version; had another version
  // been approved meanwhile, it would be refused with PREVIEW_CHANGED.
  const { previewId } = await status()
  const publish = () => ask('POST', `${root}/articles/5/publish`, { previewId })
  return { ask, state, channel, previewId, status, publish }
}

it('prepares the media of an article, and takes the approval only of what the article still says', async () => {
  const { ask, state } = await open()
  const path = `${root}/articles/1`
  const article = state.articles.get('1')!
  const wish = { kind: 'CAROUSEL', caption: 'Порядок', isAiGenerated: false, mediaUrls: article.image_urls }
  // Two addresses, so the count is right for a carousel, and the second is the article’s own: only
  // the first can cause the refusal.
  const foreign = { ...wish, mediaUrls: ['/uploads/articles/bridge.jpg', article.image_url] }
  expect((await ask('POST', `${path}/preview`, foreign)).status).toBe(400)

  const { preview, previewToken } = (await ask('POST', `${path}/preview`, wish)).body
  // The preview gives an absolute URL, while uploads are keyed by path alone, so the origin has to
  // come off.
  const file = new URL(preview.assets[1].url).pathname
  expect(file).toBe(`/uploads/articles/instagram_${preview.assets[1].sha256}.jpg`)
  // The stored copy keeps the type of the original, although the preview describes the picture as
  // image/jpeg.
  expect(state.uploads.get(file)?.type).toBe('image/svg+xml')

  const approve = () => ask('POST', `${path}/approve`, { previewToken })
  const content = article.content
  // The content is part of the fingerprint taken at preparation. Putting it back below makes the
  // same token good again, because a refused approval doesn’t use the token up.
  article.content = 'Другой порядок'
  expect((await approve()).body.error).toBe('INSTAGRAM_PUBLICATION_PREVIEW_CHANGED')
  article.content = content
  const first = (await approve()).body
  expect(first).toMatchObject({ state: 'pending', approved: { previewId: preview.previewId } })
  // A repeated approval finds that the delivery already holds this previewId and returns it as it
  // is, so even approvedAt must be equal.
  expect((await approve()).body.approved, 'whose reply was lost').toEqual(first.approved)
  expect(article.publication_delivery.instagram?.state).toBe('pending')
})

it.each([
  ['IMAGE', undefined, 1],
  ['CAROUSEL', undefined, 2],
  ['REELS', undefined, 1],
  ['STORIES', 'IMAGE', 1],
  ['STORIES', 'VIDEO', 1],
] as const)('tells clients all that they want to know of %s %s', async (kind, mediaType, count) => {
  const { ask, state } = await open()
  const path = `${root}/articles/1`
  const { image_urls, video_urls } = state.articles.get('1')!
  const media = kind === 'REELS' || mediaType === 'VIDEO' ? video_urls : image_urls
  // The count follows the rule of makeVersion: a carousel needs more than one medium, the other
  // kinds exactly one.
  const wish = { kind, mediaType, caption: '', isAiGenerated: true, mediaUrls: media.slice(0, count) }
  const approved = { kind, mediaType }

  const prepared = parseInstagramPreparedPreview((await ask('POST', `${path}/preview`, wish)).body)
  const { previewToken, preview } = prepared
  parseInstagramApproval((await ask('POST', `${path}/approve`, { previewToken })).body, preview)
  const { previewId } = preview
  parseInstagramPublishResult((await ask('POST', `${path}/publish`, { previewId })).body, approved)
  const status = async () =>
    parseInstagramDeliveryStatus((await ask('GET', `${path}/publication`)).body, approved)
  // Read only after publishing, because the ids go into what the verification is compared with.
  const { deliveryId, mediaId } = await status()
  const sent = { articleId: 1, deliveryId: deliveryId!, mediaId: mediaId!, ...approved }
  parseInstagramVerifyResult((await ask('POST', `${path}/publication/verify`, {})).body, sent)
  expect((await status()).verified).toBe(true)
  expect(parseInstagramApprovalStatus((await ask('GET', `${path}/preview`)).body).state).toBe('sent')
  expect(parseInstagramPublicationControls((await ask('GET', `${root}/publications`)).body).used).toBe(1)
})

// Each row gives the outcome set on the channel, the reply to publish, and what the status says
// afterwards. The outcome “pending” shows up as the state “preparing”, and only “uncertain” asks
// for a review.
it.each([
  ['sent', { success: true, state: 'sent', skipped: false }, { requiresReview: false, attempts: 1 }],
  ['retryable', { success: false, state: 'retryable', retryable: true }, { requiresReview: false }],
  ['pending', { success: false, state: 'preparing' }, { requiresReview: false }],
  ['uncertain', { success: false, state: 'uncertain', retryable: false }, { requiresReview: true }],
] as const)('publishes as the channel lets it: %s', async (outcome, reply, now) => {
  const { channel, status, publish } = await open()
  channel.outcome = outcome
  expect((await publish()).body).toMatchObject(reply)
  expect(await status()).toMatchObject({ state: reply.state, ...now })
})

it('posts once, whatever is asked afterwards, and tells later what has become of it', async () => {
  const { ask, channel, previewId, status, publish } = await open()
  // An uncertain delivery may have reached Instagram, so it can’t be cancelled, and publishing
  // again must not send it a second time.
  channel.outcome = 'uncertain'
  await publish()
  const { deliveryId } = await status()
  const cancel = await ask('POST', `${root}/articles/5/publication/cancel`, { previewId, deliveryId })
  expect(cancel.body.error).toBe('INSTAGRAM_PUBLICATION_CANCELLATION_UNSAFE')
  // The second publish skips sending and still reports “sent”: the new outcome reaches the old
  // delivery, and attempts stays at 1.
  channel.outcome = 'sent'
  expect((await publish()).body).toMatchObject({ state: 'sent', skipped: true, verified: false })
  const verified = (await ask('POST', `${root}/articles/5/publication/verify`, {})).body
  expect(await status()).toMatchObject({ attempts: 1, verified: true, permalink: verified.permalink })
})

it('lets nothing out while publishing is paused, over the limit or not connected', async () => {
  const { ask, state, channel, publish } = await open()
  const { body: controls } = await ask('GET', `${root}/publications`)
  const save = (changes: object) => ask('PUT', `${root}/publications`, { ...controls, ...changes })
  // Each successful save issues a new revision. The next save still carries the one from controls,
  // so it conflicts and the pause remains.
  const { revision } = (await save({ paused: true })).body
  expect((await save({ paused: false })).body.error).toBe('INSTAGRAM_PUBLICATION_CONFLICT')
  expect((await publish()).body.error).toBe('INSTAGRAM_PUBLICATION_PAUSED')
  // The controls as first read, with the fresh revision: this takes the pause off again.
  await save({ revision })
  const other = {
    ...[...state.instagramDeliveries.values()][0]!,
    state: 'uncertain',
    triedAt: Date.now(),
  } as const
  // Five more deliveries tried just now fill the daily limit. They need ids of their own and
  // belong to article 1, so that article 5 keeps its own delivery.
  for (const id of ['a', 'b', 'c', 'd', 'e'])
    state.instagramDeliveries.set(id, { ...other, article_id: 1, id })
  expect((await publish()).body.error).toBe('INSTAGRAM_PUBLICATION_LIMIT')
  // The limit is still full here, but the connection is checked first, so its code is the one
  // returned.
  channel.connected = false
  expect((await publish()).body.error).toBe('INSTAGRAM_PUBLICATION_ACCOUNT_CHANGED')
})

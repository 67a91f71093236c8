import { expect, it } from 'vitest'
import { settings } from '@/settings'
import {
  parseInstagramCancelResult,
  parseInstagramContainerStatus,
  parseInstagramDeliveryStatus,
  parseInstagramPublicationControls,
  parseInstagramPublishResult,
  parseInstagramQuota,
  parseInstagramVerifyResult,
  type ApprovedKind,
} from './adminInstagramPublicationContract'

const [previewId, deliveryId] = [
  '1b4e28ba-2fa1-11d2-883f-0016d3cca427',
  '6ba7b810-9dad-11d1-80b4-00c04fd430c8',
]
const site = new URL(settings.hosts.instagram || settings.links.instagram).origin
const post = `${site}/p/Ab_c-1/`
const reel = `${site}/reel/Ab_c-1/`
const photo: ApprovedKind = { kind: 'IMAGE' }
const story = { kind: 'STORIES', mediaType: 'VIDEO' } as const
const broken = 'INSTAGRAM_PUBLICATION_INVALID_RESPONSE'

const waiting = {
  runtimeEnabled: true,
  stale: false,
  state: 'pending',
  previewId,
  deliveryId,
  generation: 1,
  attempts: 0,
  mediaId: null,
  verified: false,
  permalink: null,
  requiresReview: false,
  error: null,
}
const sent = { ...waiting, state: 'sent', mediaId: '178', verified: true, permalink: post }

it.each<[string, object, ApprovedKind?]>([
  ['nothing approved', { ...waiting, state: null, deliveryId: null, generation: null }],
  ['a post', sent],
  ['a post without its id that somebody looks for', { ...waiting, state: 'sent', requiresReview: true }],
  ['a story', { ...sent, permalink: null }, story],
])('takes the state of %s', (_, told, approved = photo) => {
  const reply = { success: true, ...told, ...approved }
  const unknown = { storiesEnabled: false, preparationExhausted: false }
  expect(parseInstagramDeliveryStatus(reply, approved)).toEqual({ ...told, ...unknown })
})

it.each<[string, object, ApprovedKind?]>([
  ['a delivery without a state', { state: null }],
  ['a state without its generation', { generation: null }],
  ['an outcome that nobody knows and nobody looks for', { state: 'uncertain' }],
  ['a post without its id', { state: 'sent' }],
  ['an id that is no text', { mediaId: 178 }],
  ['an id that begins with zero', { mediaId: '0178' }],
  ['an id in capitals', { previewId: previewId.toUpperCase() }],
  ['a foreign code', { error: 'VK_FAILED' }],
  ['the address of what nobody has found', { ...sent, verified: false }],
  ['a post that was found without its address', { ...sent, permalink: null }],
  ['an address with a query', { ...sent, permalink: `${post}?utm=1` }],
  ['an address elsewhere', { ...sent, permalink: 'https://evil.example/p/Ab/' }],
  ['an address for somebody else’s sign-in', { ...sent, permalink: post.replace('//', '//me:pass@') }],
  ['an address that runs a script', { ...sent, permalink: 'javascript:alert(1)' }],
  ['an address without its end', { ...sent, permalink: post.slice(0, -1) }],
  ['a story with an address', { ...sent, ...story }, story],
  ['a story of another medium', { ...story, mediaType: 'IMAGE' }, story],
  ['a story that nobody named', { kind: 'STORIES' }, { kind: 'STORIES' }],
])('refuses %s', (_, changes, approved = photo) =>
  expect(() => parseInstagramDeliveryStatus({ success: true, ...waiting, ...changes }, approved)).toThrow(
    broken,
  ),
)

it('takes an outcome only as a whole', () => {
  const out = { success: true, ...sent, skipped: false }
  expect(parseInstagramPublishResult(out, photo)).toMatchObject({ state: 'sent', permalink: post })
  const refused = {
    success: false,
    runtimeEnabled: true,
    state: 'uncertain',
    error: 'INSTAGRAM_X',
    retryable: false,
  }
  const read = (requiresReview: boolean) => parseInstagramPublishResult({ ...refused, requiresReview }, photo)
  expect(read(true)).toEqual({ ...refused, requiresReview: true })
  expect(() => read(false)).toThrow(broken)
  expect(() => parseInstagramPublishResult({ ...out, state: 'preparing' }, photo)).toThrow(broken)
})

it('finds the very post that was sent', () => {
  const expected = { articleId: 5, deliveryId, mediaId: '178', kind: 'REELS' } as const
  const [publishedAt, checkedAt] = ['2026-12-24T10:00:00Z', '2026-12-24T10:01:00Z']
  const found = {
    success: true,
    ...sent,
    ...expected,
    permalink: reel,
    accountId: '17',
    publishedAt,
    checkedAt,
  }
  const read = (changes: object) => parseInstagramVerifyResult({ ...found, ...changes }, expected)
  expect(read({})).toEqual({ mediaId: '178', permalink: reel, verified: true })
  for (const changes of [
    { permalink: post },
    { kind: 'IMAGE' },
    { kind: 'STORIES', permalink: post },
    { mediaId: '179' },
    { articleId: 6 },
  ]) {
    expect(() => read(changes)).toThrow(broken)
  }
  const ofStory = { ...found, ...story, permalink: null }
  expect(parseInstagramVerifyResult(ofStory, { ...expected, ...story }).permalink).toBeNull()
  expect(() => read({ kind: 'STORIES', permalink: null })).toThrow(broken)
})

it('takes a cancellation only of what was cancelled', () => {
  const pending = { articleId: 5, deliveryId, previewId }
  const reply = { success: true, state: 'cancelled', duplicate: true, ...pending }
  const result = { state: 'cancelled', requiresReview: false, error: 'INSTAGRAM_PUBLICATION_CANCELLED' }
  expect(parseInstagramCancelResult(reply, pending)).toEqual(result)
  expect(() => parseInstagramCancelResult({ ...reply, previewId: deliveryId }, pending)).toThrow(broken)
})

it('reads how much may go out, and which permissions the service knows', () => {
  const controls = { success: true, revision: 'none', paused: false, runtimeEnabled: true, maxDailyLimit: 20 }
  const reply = { ...controls, windowHours: 24, dailyLimit: 5, used: 7, remaining: 0, newsAiEnabled: false }
  expect(parseInstagramPublicationControls(reply)).toMatchObject({
    newsAiSupported: true,
    newsAiEnabled: false,
    projectAiSupported: false,
    projectAiEnabled: false,
  })
  for (const changes of [{ dailyLimit: 21 }, { maxDailyLimit: 25 }, { windowHours: 12 }, { remaining: 1 }]) {
    expect(() => parseInstagramPublicationControls({ ...reply, ...changes })).toThrow(broken)
  }
})

it('reads what Instagram says of its limit and its media', () => {
  const checkedAt = '2026-12-24T10:00:00Z'
  const quota = { used: 2, total: 50, remaining: 48, windowSeconds: 86_400, checkedAt }
  expect(parseInstagramQuota({ success: true, accountId: '17', ...quota })).toEqual(quota)
  expect(() => parseInstagramQuota({ success: true, ...quota })).toThrow(broken)
  const container = { success: true, accountId: '17', containerId: '18', status: 'FINISHED', checkedAt }
  expect(parseInstagramContainerStatus(container)).toEqual({ status: 'FINISHED', checkedAt })
  expect(() => parseInstagramContainerStatus({ ...container, status: 'DONE' })).toThrow(broken)
})

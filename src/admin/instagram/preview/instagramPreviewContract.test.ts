import { expect, it } from 'vitest'
import { settings } from '@/settings'
import {
  instagramAssetDisplayUrl,
  parseInstagramApproval,
  parseInstagramApprovalStatus,
  parseInstagramPreparedPreview,
} from './instagramPreviewContract'
import { film, photo, testPreviewVersion, testUuid, upright } from './testPreview'

const prepared = (version: object) =>
  parseInstagramPreparedPreview({
    runtimeEnabled: true,
    previewToken: `a_-.${'x'.repeat(43)}`,
    preview: { expiresAt: 5, ...version },
  }).preview
const status = (version: object | null, more: object = {}) =>
  parseInstagramApprovalStatus({
    runtimeEnabled: true,
    stale: false,
    state: 'pending',
    approved: version && { approvedAt: 5, ...version },
    ...more,
  })

const photos = (count: number) => Array.from({ length: count }, () => photo)
const version = testPreviewVersion('IMAGE')
const [asset] = version.assets
const story = testPreviewVersion('STORIES', [upright])
const correction = {
  predecessorId: testUuid(2),
  predecessorGeneration: 1,
  predecessorPreviewId: testUuid(3),
  predecessorDigest: 'a'.repeat(64),
  attemptLimit: 1,
}

it.each([
  ['a photo as wide as can be', testPreviewVersion('IMAGE', [{ ...photo, width: 1440, height: 754 }])],
  ['ten photos', testPreviewVersion('CAROUSEL', photos(10))],
  ['a long film', testPreviewVersion('REELS', [{ ...film, durationMs: 60_001 }])],
  ['a story with a photo', story],
  ['a story with a film', testPreviewVersion('STORIES', [film])],
  ['a corrected picture', testPreviewVersion('IMAGE', [photo], { correction })],
])('takes %s', (_, version) => expect(prepared(version)).toMatchObject(version))

it.each([
  ['another account', { ...version, targetUsername: settings.instagramAccount.toUpperCase() }],
  ['an id in capitals', { ...version, previewId: version.previewId.replace('8000', 'A000') }],
  ['one photo as a carousel', testPreviewVersion('CAROUSEL')],
  ['eleven photos', testPreviewVersion('CAROUSEL', photos(11))],
  ['the same file twice', { ...testPreviewVersion('CAROUSEL', photos(2)), assets: [asset, asset] }],
  ['a photo that is too wide', testPreviewVersion('IMAGE', [{ ...photo, width: 1441 }])],
  ['a photo that is too tall', testPreviewVersion('IMAGE', [{ ...photo, height: 1367 }])],
  ['a film that is too short', testPreviewVersion('REELS', [{ ...film, durationMs: 2999 }])],
  ['a film of 29 frames', testPreviewVersion('REELS', [{ ...film, fps: 29 }])],
  ['a story that is too long', testPreviewVersion('STORIES', [{ ...film, durationMs: 60_001 }])],
  ['a photo that lasts', testPreviewVersion('STORIES', [{ ...upright, durationMs: 5000 }])],
  ['a story with a link', { ...story, variant: { ...story.variant, link: '/' } }],
  [
    'a file from elsewhere',
    testPreviewVersion('IMAGE', [{ ...photo, url: asset!.url.replace('//', '//x.') }]),
  ],
  ['a file under another name', testPreviewVersion('IMAGE', [{ ...photo, sha256: 'b'.repeat(64) }])],
  ['other files than those named', { ...version, variant: { ...version.variant, urls: [] } }],
  ['a caption that is too long', { ...version, variant: { ...version.variant, caption: '🙂'.repeat(2201) } }],
  ['what nobody has prepared', { ...version, authorization: 'project_ai' }],
  ['a corrected film', testPreviewVersion('REELS', [film], { correction })],
])('refuses %s', (_, version) => expect(() => prepared(version)).toThrow('INSTAGRAM_PREVIEW_INVALID'))

it('tells who has approved a version, and whether its picture may be replaced', () => {
  const correctionAvailable = { predecessorId: testUuid(2) }
  const automatic = { ...version, authorization: 'project_ai' }
  expect(status(automatic, { state: 'retryable', correctionAvailable })).toMatchObject({
    approved: automatic,
    correctionAvailable,
    storiesEnabled: false,
  })
  expect(status(null, { state: null }).approved).toBeNull()
  const refused = [
    [testPreviewVersion('CAROUSEL', photos(2), { authorization: 'project_ai' })],
    [version, { correctionAvailable }],
    [version, { correctionAvailable, state: 'retryable', stale: true }],
    [null, { correctionAvailable, state: 'retryable' }],
  ] as const
  for (const [version, more] of refused) expect(() => status(version, more)).toThrow()
})

it('takes no other approval for the one that was asked for', () => {
  const reply = { runtimeEnabled: true, state: 'pending', approved: { ...version, approvedAt: 5 } }
  const preview = prepared(version)
  expect(parseInstagramApproval(reply, preview, true)).toMatchObject({ stale: false, storiesEnabled: true })
  expect(() => parseInstagramApproval({ ...reply, state: 'sent' }, preview)).toThrow()
  expect(() => parseInstagramApproval(reply, { ...preview, previewId: testUuid(9) })).toThrow()
})

it('shows a file from the service that the panel talks to', () => {
  const [file] = prepared(testPreviewVersion('IMAGE')).assets
  expect(instagramAssetDisplayUrl(file!)).toBe(`${location.origin}${new URL(file!.url).pathname}`)
})

import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { useDelivery, type DeliveryProps } from './useDelivery'

const previewId = '1b4e28ba-2fa1-11d2-883f-0016d3cca427'
const place = `kivrel:instagram:publish-pending:${previewId}`
const status = {
  success: true,
  runtimeEnabled: true,
  stale: false,
  state: 'pending',
  previewId,
  deliveryId: '6ba7b810-9dad-11d1-80b4-00c04fd430c8',
  generation: 1,
  attempts: 1,
  mediaId: null,
  verified: false,
  permalink: null,
  requiresReview: false,
  error: null,
}
const sent = { ...status, state: 'sent', mediaId: '178' }
const refused = { ...status, state: 'retryable', attempts: 2, error: 'INSTAGRAM_PROVIDER_REJECTED' }
const unknown = { ...status, state: 'uncertain', attempts: 2, requiresReview: true }
const lost = () => Promise.reject(new TypeError('Failed to fetch'))
const refusal = (error: string) => answer(409, { success: false, error })

const service = stubService(answer(200, status))
beforeEach(() => {
  sessionStorage.clear()
  vi.spyOn(logger, 'warn').mockReturnValue()
  service.mockReset().mockImplementation(answer(200, status))
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
})

/** The panel as it stands after the page has been loaded, too. */
async function open(changes: Partial<DeliveryProps> = {}) {
  const emit = vi.fn()
  const version = { articleId: 5, previewId, publicationKind: 'IMAGE', mediaReady: true, ...changes } as const
  const delivery = effectScope().run(() => useDelivery(version, emit))!
  await vi.waitUntil(() => !delivery.running.value)
  return { ...delivery, emit }
}

it.each([
  ['lost, and not yet known to the service', lost, status, true, undefined],
  ['lost, and refused by Instagram', lost, refused, false, undefined],
  ['lost, and out', lost, sent, false, undefined],
  ['no reply of the service', answer(502), status, true, undefined],
  [
    'a reply that contradicts itself',
    answer(200, { ...unknown, requiresReview: false }),
    status,
    true,
    undefined,
  ],
  [
    'an outcome that nobody knows',
    answer(200, { ...unknown, success: false, error: 'INSTAGRAM_X', retryable: false }),
    unknown,
    true,
    undefined,
  ],
  [
    'refused before anything was sent',
    refusal('INSTAGRAM_PUBLICATION_PAUSED'),
    status,
    false,
    'delivery.paused',
  ],
  ['refused by a shorter code', refusal('PAUSED'), status, false, 'delivery.paused'],
  [
    'refused when it may have been sent',
    refusal('PROVIDER_UNAVAILABLE'),
    status,
    true,
    'delivery.attemptFailed',
  ],
] as const)('after a post that was %s', async (_, reply, now, isHeld, error) => {
  const { isReviewed, take, ...panel } = await open()
  isReviewed.value = true
  service
    .mockImplementationOnce(answer(200, status))
    .mockImplementationOnce(reply)
    .mockImplementation(answer(200, now))
  await take('publish')
  expect([panel.isHeld.value, panel.error.value, isReviewed.value]).toEqual([isHeld, error, false])

  const later = await open()
  expect([later.isHeld.value, later.can.value.publish]).toEqual([isHeld, !isHeld && now !== sent])
  service.mockImplementation(answer(200, sent))
  await later.take('status')
  expect(later.isHeld.value).toBe(false)
  expect(sessionStorage).toHaveLength(0)
})

it.each([200, 201, 202])(
  'knows from a refusal with the status %i alone what has become of the post',
  async status => {
    const { isReviewed, take, ...panel } = await open()
    isReviewed.value = true
    service
      .mockImplementationOnce(service.getMockImplementation()!)
      .mockImplementationOnce(answer(status, { ...refused, success: false, retryable: true }))
      .mockImplementation(lost)
    await take('publish')
    expect(panel.status.value).toMatchObject({ state: 'retryable', error: refused.error })
  },
)

it.each([
  ['while the line is dead', lost, 'delivery.unsent', true],
  ['when somebody else has sent it', answer(200, sent), 'delivery.unsent', false],
  ['when an attempt of somebody else has failed', answer(200, refused), 'delivery.unsent', true],
  [
    'when publishing has been turned off',
    answer(200, { ...status, runtimeEnabled: false }),
    'delivery.unsent',
    false,
  ],
  [
    'when something else was approved',
    answer(200, { ...status, previewId: status.deliveryId }),
    'preview.changed',
    false,
  ],
] as const)('sends nothing %s, and holds nothing back later', async (_, reply, error, canPublishLater) => {
  const { isReviewed, take, ...panel } = await open()
  isReviewed.value = true
  service.mockClear().mockImplementation(reply)
  await take('publish')
  expect(service.mock.calls.map(([, request]) => request?.method)).toEqual(['GET'])
  expect([panel.error.value, panel.isHeld.value, sessionStorage.length]).toEqual([error, false, 0])
  if (reply === lost) service.mockImplementation(answer(200, status))
  await take('status')
  expect(panel.can.value.publish).toBe(canPublishLater)
})

it('sends nothing that this tab could not remember', async () => {
  const { isReviewed, take, error, isHeld } = await open()
  isReviewed.value = true
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full')
  })
  service.mockClear()
  await take('publish')
  expect(service).toHaveBeenCalledTimes(1)
  expect([error.value, isHeld.value]).toEqual(['delivery.unsent', false])
})

it.each([
  ['no JSON', '{'],
  ['of another article', JSON.stringify({ schema: 1, articleId: 6, attempts: 0 })],
])('holds back for good what it remembers in a way that makes no sense: %s', async (_, text) => {
  sessionStorage.setItem(place, text)
  service.mockImplementation(answer(200, { ...refused, attempts: 9 }))
  expect((await open()).isHeld.value).toBe(true)
})

it.each<[string, Partial<DeliveryProps>, object?]>([
  ['its media have not been seen', { mediaReady: false }],
  ['something else is under way', { disabled: true }],
  ['the article has changed', { stale: true }],
  ['publishing is off', {}, { runtimeEnabled: false }],
  ['no attempt is left', {}, { ...refused, preparationExhausted: true }],
  ['another version was approved', {}, { previewId: status.deliveryId }],
  [
    'stories can’t be published',
    { publicationKind: 'STORIES', mediaType: 'IMAGE' },
    { kind: 'STORIES', mediaType: 'IMAGE' },
  ],
])('publishes nothing while %s', async (_, changes, told) => {
  service.mockImplementation(answer(200, { ...status, ...told }))
  const { isReviewed, take } = await open(changes)
  isReviewed.value = true
  service.mockClear()
  await take('publish')
  expect(service).not.toHaveBeenCalled()
})

it.each([
  ['cancelled', 'delivery.cancelled', undefined],
  ['pending', 'delivery.ready', 'delivery.uncancelled'],
])(
  'takes the state for the answer when the reply to a cancellation was lost: %s',
  async (state, now, reason) => {
    const { take, statusKey, error, emit } = await open()
    service.mockImplementationOnce(lost).mockImplementation(answer(200, { ...status, state }))
    await take('cancel')
    expect([statusKey.value, error.value]).toEqual([now, reason])
    expect(emit.mock.calls.flatMap(([event, is]) => (event === 'pending' ? [is] : []))).toEqual([
      true,
      false,
      true,
      false,
    ])
  },
)

it('closes for those who may not publish any more', async () => {
  service.mockImplementation(answer(403, { success: false, error: 'FORBIDDEN' }))
  const { emit } = await open()
  expect(emit.mock.calls).toEqual([['pending', true], ['pending', false], ['close']])
})

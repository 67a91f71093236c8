import { parse } from 'valibot'
import { effectScope, nextTick } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { AdminArticle } from '../../articles/adminArticle'
import instagramTexts from '../instagramTexts'
import t from './previewTexts'
import { testPreviewVersion } from './testPreview'
import { useInstagramPreview } from './useInstagramPreview'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const article = parse(AdminArticle, { id: 1, image_url: '/a.jpg' })
const version = testPreviewVersion('IMAGE')
const status = { success: true, runtimeEnabled: true, stale: false, state: null, approved: null }
const saved = { ...status, state: 'pending', approved: { ...version, approvedAt: 5 } }
const refusal = (error: string) => answer(409, { success: false, error })

/** A version has been prepared and is in sight. */
async function open() {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const service = stubService(answer(200, status))
  const tell = { approved: vi.fn(), forbidden: vi.fn(), outdated: vi.fn() }
  const steps = effectScope().run(() => useInstagramPreview(() => article, tell))!
  await vi.waitUntil(() => !steps.isSending.value)

  const preview = { ...version, expiresAt: Date.now() + 60_000 }
  const previewToken = `a.${'x'.repeat(43)}`
  service.mockImplementationOnce(answer(200, { success: true, runtimeEnabled: true, previewToken, preview }))
  await steps.prepare({})
  steps.isReviewed.value = true
  return { ...steps, service, tell }
}

it('finds an approval whose reply was lost, as soon as the service can be asked again', async () => {
  const { service, tell, approve, check, isUncertain, prepared, approved, error } = await open()
  service.mockRejectedValue(new TypeError('Failed to fetch'))
  await approve()
  expect([isUncertain.value, error.value]).toEqual([true, t('preview.uncertain')])

  service.mockImplementation(answer(200, saved))
  await check()
  expect(tell.approved).toHaveBeenCalledOnce()
  expect([isUncertain.value, error.value, prepared.value]).toEqual([false, '', undefined])
  expect(approved.value?.previewId).toBe(version.previewId)
})

it('lets people try again once it is known that an approval has not been saved', async () => {
  const { service, approve, isUncertain, prepared, error } = await open()
  service.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await approve()
  expect([isUncertain.value, error.value]).toEqual([false, t('preview.failed')])
  expect(prepared.value).toBeDefined()
})

it.each([
  ['INSTAGRAM_PUBLICATION_MEDIA_CHANGED', instagramTexts('preview.changed'), false],
  ['INSTAGRAM_PUBLICATION_LINEAGE_AMBIGUOUS', instagramTexts('preview.originalUnverified'), false],
  ['INSTAGRAM_OAUTH_REAUTH_REQUIRED', instagramTexts('preview.connection'), true],
  ['SOMETHING_ELSE', t('preview.failed'), true],
])('after the refusal %s says “%s”; what was prepared stays: %s', async (code, text, stays) => {
  const { service, approve, prepared, error } = await open()
  service.mockImplementationOnce(refusal(code))
  await approve()
  expect([error.value, Boolean(prepared.value)]).toEqual([text, stays])
})

it('wants the article anew when somebody else may have changed it', async () => {
  const { service, tell, approve, check } = await open()
  await check()
  expect(tell.outdated).not.toHaveBeenCalled()
  service.mockImplementationOnce(refusal('INSTAGRAM_PUBLICATION_PREVIEW_CHANGED'))
  await approve()
  expect(tell.outdated).toHaveBeenCalledOnce()
  service.mockImplementationOnce(answer(200, { ...saved, stale: true }))
  await check()
  expect(tell.outdated).toHaveBeenCalledTimes(2)
})

it('notices by itself when what was prepared has expired', async () => {
  const { isExpired } = await open()
  expect(isExpired.value).toBe(false)
  vi.advanceTimersByTime(61_000)
  await nextTick()
  expect(isExpired.value).toBe(true)
})

it('closes for somebody who may not do this', async () => {
  const { service, tell, check, error } = await open()
  service.mockImplementationOnce(answer(403, { success: false }))
  await check()
  expect(tell.forbidden).toHaveBeenCalledOnce()
  expect(error.value).toBe('')
})

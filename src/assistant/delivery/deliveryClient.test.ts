import 'fake-indexeddb/auto'
import { AxiosError, type AxiosResponse } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { listAssistantDeliveries } from '@/server/device/assistantDeliveries'
import { clearAll } from '@/server/device/deviceDatabase'
import {
  acceptEnvelope,
  claimPresentation,
  markPresented,
  releasePresentation,
  renewPresentation,
  resume,
} from './deliveryClient'
import { nestedLists, step, testEnvelope } from './testEnvelope'
import { clearPrivacyFence, purgePlaintext } from './wiping'

const ANNA = '00000000-0000-4000-8000-000000000001'
const DAY = 24 * 3_600_000

const signIn = (claims: object = {}) => claimAuthToken(testToken({ id: ANNA, ...claims }))
const signInAnew = () => signIn({ sid: generateUuidV4() })
const stored = () => listAssistantDeliveries(ANNA)
const later = (ms: number) => vi.setSystemTime(Date.now() + ms)

type Delivery = Parameters<typeof apiService.acknowledgeAssistantDelivery>[0]
const confirm = async (delivery: Delivery): Promise<unknown> => ({
  success: true,
  assistant: { acknowledged: true, ...delivery, duplicate: false },
})
const refuse = (status: number, code?: string) => async () => {
  const response = { status, data: { success: false, code } } as AxiosResponse
  throw new AxiosError('', 'ERR_BAD_RESPONSE', undefined, {}, response)
}
const lose = async () => {
  throw new AxiosError('Network Error', 'ERR_NETWORK')
}
const tell = vi.fn(confirm)

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  signIn()
  tell.mockReset().mockImplementation(confirm)
  vi.spyOn(apiService, 'acknowledgeAssistantDelivery').mockImplementation(tell)
  await clearAll()
})

it('stores an answer before the service hears of it, shows it once and wipes it then', async () => {
  tell.mockImplementation(async delivery => {
    expect(await stored()).toMatchObject([{ ...delivery, ackState: 'pending' }])
    return confirm(delivery)
  })
  const envelope = testEnvelope()
  const candidate = await acceptEnvelope(ANNA, envelope)
  expect(candidate).toMatchObject({ acknowledgementPending: false, presentationAvailable: true })
  const shown = await claimPresentation(candidate)
  expect(shown).toMatchObject({ result: envelope.assistant.result })
  expect(await markPresented(shown!)).toBe(true)
  expect(await stored()).toMatchObject([{ result: null, ackState: 'acknowledged' }])
  expect(await resume(ANNA)).toEqual({ deliveries: [], pendingAcknowledgements: 0 })
})

it('keeps and shows an answer whose times are read a moment apart', async () => {
  let time = Date.now()
  vi.spyOn(Date, 'now').mockImplementation(() => ++time)
  expect(await claimPresentation(await acceptEnvelope(ANNA, testEnvelope()))).not.toBeNull()
  vi.mocked(Date.now).mockRestore()
})

it('knows an answer that comes a second time', async () => {
  const envelope = testEnvelope()
  const first = await acceptEnvelope(ANNA, envelope)
  const second = await acceptEnvelope(ANNA, envelope)
  expect(second).toMatchObject({ duplicate: true, presentationAvailable: false })
  await expect(claimPresentation(second)).rejects.toThrow('ASSISTANT_DELIVERY_RESPONSE_INVALID')
  expect((await resume(ANNA)).deliveries).toEqual([first])
  expect(tell).toHaveBeenCalledTimes(1)
})

it.each([
  ['another attempt', { deliveryAttemptId: generateUuidV4() }, 'ASSISTANT_DELIVERY_ATTEMPT_CONFLICT'],
  ['another answer', testEnvelope({ text: 'Нет.' }).assistant.result, 'ASSISTANT_DELIVERY_PAYLOAD_CONFLICT'],
])('keeps what it has when %s comes under the same reservation', async (_, other, code) => {
  const { assistant } = testEnvelope()
  await acceptEnvelope(ANNA, { success: true, assistant })
  const before = await stored()
  const changed = 'text' in other ? { ...assistant, result: other } : { ...assistant, ...other }
  await expect(acceptEnvelope(ANNA, { success: true, assistant: changed })).rejects.toThrow(code)
  expect(await stored()).toEqual(before)
})

it.each([
  ['is lost', lose],
  ['fails there', refuse(500)],
  ['is refused for now', refuse(409, 'SOMETHING_ELSE')],
  ['is answered with something else', async () => ({ success: true })],
])('offers an answer whose confirmation %s, and confirms it later', async (_, outcome) => {
  tell.mockImplementationOnce(outcome)
  const candidate = await acceptEnvelope(ANNA, testEnvelope())
  expect(candidate).toMatchObject({ acknowledgementPending: true, presentationAvailable: true })
  expect(await resume(ANNA)).toMatchObject({ deliveries: [{}], pendingAcknowledgements: 0 })
  expect(tell).toHaveBeenCalledTimes(2)
})

it.each([
  [401, undefined, 'ASSISTANT_SESSION_REVOKED'],
  [409, 'ASSISTANT_DELIVERY_ACK_INVALID', 'ASSISTANT_DELIVERY_ACK_INVALID'],
  [409, 'ASSISTANT_SESSION_CHANGED', 'ASSISTANT_SESSION_CHANGED'],
  [400, 'ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID', 'ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID'],
])('lets nobody read what the service refuses with %s %s', async (status, code, reason) => {
  tell.mockImplementation(refuse(status, code))
  const candidate = await acceptEnvelope(ANNA, testEnvelope())
  expect(candidate).toMatchObject({ acknowledgementRejected: true, presentationAvailable: false })
  expect(await stored()).toMatchObject([{ result: null, acknowledgementFailureCode: reason }])
  expect((await resume(ANNA)).deliveries).toEqual([])
  expect(tell).toHaveBeenCalledTimes(1)
})

it.each([
  ['all answers when the service fails with each', refuse(500), 2],
  ['one answer when nobody replies', lose, 1],
])('tells later of %s', async (_, outcome, attempts) => {
  tell.mockImplementation(outcome)
  for (let answer = 1; answer <= 2; answer++) await acceptEnvelope(ANNA, testEnvelope())
  tell.mockClear()
  expect(await resume(ANNA)).toMatchObject({ deliveries: [{}, {}], pendingAcknowledgements: 2 })
  expect(tell).toHaveBeenCalledTimes(attempts)
})

it('waits three seconds on a dead line, once, and hears the reply all the same', async () => {
  const replies: (() => void)[] = []
  tell.mockImplementation(delivery => new Promise(resolve => replies.push(() => resolve(confirm(delivery)))))
  async function threeSecondsLater<T>(work: Promise<T>) {
    const asked = tell.mock.calls.length
    await vi.waitUntil(() => tell.mock.calls.length > asked, { interval: 0 })
    await vi.advanceTimersByTimeAsync(3000)
    return work
  }
  await threeSecondsLater(acceptEnvelope(ANNA, testEnvelope()))
  await threeSecondsLater(acceptEnvelope(ANNA, testEnvelope()))
  expect(await threeSecondsLater(resume(ANNA))).toMatchObject({
    deliveries: [{}, {}],
    pendingAcknowledgements: 2,
  })
  expect(tell).toHaveBeenCalledTimes(3)
  for (const reply of replies) reply()
  await vi.waitFor(async () => expect((await resume(ANNA)).pendingAcknowledgements).toBe(0))
})

it('keeps a text for a day and 100 answers of a sign-in', async () => {
  await acceptEnvelope(ANNA, testEnvelope({ text: 'Самый старый' }))
  later(DAY + 1)
  expect((await resume(ANNA)).deliveries).toEqual([])
  expect(await stored()).toMatchObject([{ result: null }])

  signInAnew()
  for (let number = 1; number <= 101; number++) {
    later(1000)
    await acceptEnvelope(ANNA, testEnvelope({ text: `Ответ ${number}` }))
  }
  const texts = (await stored()).map(({ result }) => (result as { text: string } | null)?.text)
  expect(texts).toHaveLength(101)
  expect(texts).toEqual(expect.arrayContaining([undefined, 'Ответ 2', 'Ответ 101']))
  expect((await resume(ANNA)).deliveries).toHaveLength(100)
})

it('shows an answer in one window at a time', async () => {
  const candidate = await acceptEnvelope(ANNA, testEnvelope())
  const here = (await claimPresentation(candidate))!
  later(100_000)
  expect(await renewPresentation(here)).toBe(true)
  later(119_999)
  expect(await claimPresentation(candidate)).toBeNull()
  later(1)
  expect(await renewPresentation(here)).toBe(false)

  const there = (await claimPresentation(candidate))!
  expect(await markPresented(here)).toBe(false)
  expect(await releasePresentation(there)).toBe(true)
  expect(await claimPresentation(candidate)).not.toBeNull()
})

/** Whenever this function is called, somebody signs in anew. */
function signInAt<Target extends object>(target: Target, name: keyof Target & string) {
  const original = target[name] as (...args: unknown[]) => unknown
  vi.spyOn(target, name as never).mockImplementation(function (this: unknown, ...args: unknown[]) {
    signInAnew()
    return original.apply(this, args)
  } as never)
}

it.each([
  ['digested', () => signInAt(crypto.subtle, 'digest'), 0],
  ['stored', () => signInAt(IDBObjectStore.prototype, 'add'), 0],
  ['confirmed', () => tell.mockImplementation(async delivery => (signInAnew(), confirm(delivery))), 1],
  ['put in order', () => signInAt(IDBIndex.prototype, 'getAll'), 1],
])('leaves nothing of an answer when the sign-in changes while it is %s', async (_, prepare, told) => {
  prepare()
  await expect(acceptEnvelope(ANNA, testEnvelope())).rejects.toThrow('ASSISTANT_DELIVERY_SESSION_CHANGED')
  expect(await stored()).toEqual([])
  expect(tell).toHaveBeenCalledTimes(told)
})

it('shows nothing of an earlier sign-in, but goes on under a renewed token', async () => {
  const candidate = await acceptEnvelope(ANNA, testEnvelope())
  signIn({ exp: 4102444801 })
  expect((await resume(ANNA)).deliveries).toEqual([candidate])

  signInAt(IDBObjectStore.prototype, 'put')
  await expect(claimPresentation(candidate)).rejects.toThrow('ASSISTANT_DELIVERY_SESSION_CHANGED')
  expect(await stored()).toMatchObject([{ presentationClaimId: null }])
  await expect(claimPresentation(candidate)).rejects.toThrow('ASSISTANT_DELIVERY_SESSION_CHANGED')
  expect((await resume(ANNA)).deliveries).toEqual([])
})

it('wipes all answers, and lets new ones in when it is told to', async () => {
  await acceptEnvelope(ANNA, testEnvelope())
  const operation = await purgePlaintext(ANNA)
  expect(await stored()).toMatchObject([{ result: null }])
  const accepting = () => acceptEnvelope(ANNA, testEnvelope())
  await expect(accepting()).rejects.toThrow('ASSISTANT_DELIVERY_PRIVACY_FENCED')
  await expect(clearPrivacyFence(ANNA, generateUuidV4())).rejects.toThrow('ASSISTANT_DELIVERY_PRIVACY_FENCED')
  await clearPrivacyFence(ANNA, operation)
  expect(await accepting()).toMatchObject({ presentationAvailable: true })
})

it('gives back the largest and deepest answer as it came', async () => {
  const proposals = [step('some.future_kind', nestedLists(12))]
  const { assistant } = testEnvelope({ text: 'я'.repeat(125_000), proposals })
  const candidate = await acceptEnvelope(ANNA, { success: true, assistant })
  await resume(ANNA)
  expect((await claimPresentation(candidate))?.result).toEqual(assistant.result)
})

import axios from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { API_CONNECTIVITY_FAILURE_EVENT, API_CONNECTIVITY_SUCCESS_EVENT } from '@/server/connectivity'
import { readAdminSession, storeAdminSession } from '../access/adminSession'
import { answer, storeAsOtherTab, stubService, testSignInReply } from '../access/testAdmin'
import { isUnclear } from './adminFailures'
import { adminFile, adminRequest } from './adminRequest'

function signIn(changes?: object) {
  const { admin, token } = testSignInReply(changes)
  storeAdminSession(token, admin, { verified: true })
  return token
}
const failureOf = (request: Promise<unknown>) =>
  request.then(
    () => null,
    (failure: unknown) => failure,
  )

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
})

it('asks in the administrator’s name, and nobody but the service', async () => {
  const token = signIn()
  const service = stubService(answer(200, { success: true, count: 3 }))
  const reply = adminRequest('/dashboard-blocks', { method: 'POST', body: { title: 'Совет' }, key: 'once' })
  expect(await reply).toMatchObject({ count: 3 })
  const [address, { method, body, headers, redirect }] = service.mock.calls[0] as [string, RequestInit]
  expect([address, method, body, redirect]).toEqual([
    expect.stringMatching(/\/api\/v1\/dashboard-blocks$/),
    'POST',
    '{"title":"Совет"}',
    'error',
  ])
  expect(Object.fromEntries(headers as Headers)).toEqual({
    authorization: `Bearer ${token}`,
    'content-type': 'application/json',
    'idempotency-key': 'once',
  })
})

it('sends files as a form, and brings some', async () => {
  signIn()
  const service = stubService(answer(200, 'a picture'))
  const body = new FormData()
  expect(await (await adminFile('/upload/article-image', { method: 'POST', body })).text()).toBe(
    '"a picture"',
  )
  const sent = service.mock.calls[0]![1]!
  expect([sent.body, new Headers(sent.headers).has('Content-Type')]).toEqual([body, false])
  stubService(answer(404, { success: false, message: 'Нет файла' }))
  expect(statusOf(await failureOf(adminFile('/admin/backups/7')))).toBe(404)
})

it('gives up a file only when it has come to a stop', async () => {
  signIn()
  vi.spyOn(axios, 'request').mockImplementation(async ({ onUploadProgress }) => {
    for (const progress of [0.3, 0.6, 1]) {
      await new Promise(resolve => setTimeout(resolve, 15_000))
      onUploadProgress!({ progress, loaded: 0, bytes: 0, lengthComputable: true })
    }
    return { status: 200, data: await new Response('{"success":true}').blob() }
  })
  const onProgress = vi.fn()
  const sent = adminRequest('/upload/article-video', { method: 'POST', body: new FormData(), onProgress })
  await vi.advanceTimersByTimeAsync(45_000)
  expect(await sent).toEqual({ success: true })
  expect(onProgress.mock.calls.map(([percent]) => percent)).toEqual([30, 60, 100])
})

it('waits for a file to begin, and then for as long as it takes', async () => {
  signIn()
  const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
  const file = (beginsAfter: number) =>
    stubService(async () => {
      const body = new ReadableStream({
        async start(controller) {
          await wait(beginsAfter)
          controller.enqueue(new TextEncoder().encode('a backup'))
          await wait(3_600_000)
          controller.close()
        },
      })
      return new Response(body)
    })
  const onProgress = vi.fn()
  const download = () => adminFile('/admin/backup/download', { seconds: 60, onProgress })
  const service = file(59_000)
  const came = download()
  await vi.advanceTimersByTimeAsync(3_700_000)
  expect([await (await came).text(), onProgress.mock.calls]).toEqual(['a backup', [[8]]])
  expect(service.mock.lastCall![1], 'it holds all that people have told').toMatchObject({ cache: 'no-store' })
  file(61_000)
  const late = failureOf(download())
  await vi.advanceTimersByTimeAsync(60_000)
  expect(isUnclear(await late)).toBe(true)
})

it.each([
  ['a refusal', answer(409, { success: false, message: 'Уже сделано' }), false],
  ['a refusal in a reply that came through', answer(200, { success: false }), false],
  ['a reply that says neither', answer(200, { ok: true }), true],
  ['a service that broke down over it', answer(500, { success: false }), true],
  ['a page of somebody else’s', answer(200, 'Вход в сеть'), true],
  ['a broken connection', () => Promise.reject(new TypeError('Failed to fetch')), true],
  ['20 seconds without a reply', () => new Promise<never>(() => {}), true],
])('after %s it is known that nothing was done, or it is unclear', async (_, respond, unclear) => {
  signIn()
  stubService(respond)
  const failure = failureOf(adminRequest('/dashboard-blocks'))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(isUnclear(await failure)).toBe(unclear)
  expect(isCancellationError(await failure)).toBe(false)
  expect(readAdminSession()).not.toBeNull()
})

it.each([
  ['the service itself', answer(503, { success: false }), API_CONNECTIVITY_SUCCESS_EVENT],
  ['a proxy that can’t find it', answer(503, 'Service Unavailable'), API_CONNECTIVITY_FAILURE_EVENT],
])('tells the page who has answered: %s', async (_, respond, expected) => {
  signIn()
  vi.setSystemTime(Date.now() + 10_000) // it is told only now and then
  stubService(respond)
  const told: string[] = []
  for (const name of [API_CONNECTIVITY_SUCCESS_EVENT, API_CONNECTIVITY_FAILURE_EVENT]) {
    window.addEventListener(name, () => told.push(name), { once: true })
  }
  await failureOf(adminRequest('/dashboard-blocks'))
  expect(told).toEqual([expected])
})

it.each([401, 423])(
  'leaves the sign-in when a question beside the matter is refused with %i',
  async status => {
    signIn()
    stubService(answer(status))
    const failure = await failureOf(adminRequest('/admin/backup/cloud-status', { keepsSignIn: true }))
    expect([statusOf(failure), isCancellationError(failure)]).toEqual([status, false])
    expect(readAdminSession()).not.toBeNull()
  },
)

it('needs no yes where the service may leave it out, and still hears a no', async () => {
  signIn()
  const ask = (reply: object | string) => {
    stubService(answer(200, reply))
    return adminRequest('/admin/max/messages', { isSuccessOptional: true })
  }
  expect(await ask({ data: [] })).toEqual({ data: [] })
  await expect(ask({ success: false, data: [] })).rejects.toThrow()
  await expect(ask({ data: { success: false } })).rejects.toThrow()
  await expect(ask('Вход в сеть')).rejects.toThrow()
})

const signInElsewhere = () => storeAsOtherTab(testSignInReply({ username: 'pavel' }))

it.each([
  ['is refused', answer(401), () => {}, false, false],
  ['is locked', answer(423), () => {}, false, false],
  ['gives way to another, which stays', answer(200, { success: true }), signInElsewhere, true, true],
  ['is refused after another has come', answer(401), signInElsewhere, true, false],
  ['hears a refusal after another has come', answer(403), signInElsewhere, true, false],
])('says nothing to a screen whose sign-in %s', async (_, respond, happen, isSignedIn, unclear) => {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  stubService(() => new Promise(() => {})).mockImplementationOnce(() => {
    happen()
    return respond()
  })
  const failure = await failureOf(adminRequest('/dashboard-blocks'))
  expect([isCancellationError(failure), isUnclear(failure)]).toEqual([true, unclear])
  expect(Boolean(readAdminSession())).toBe(isSignedIn)
})

it('sends nothing for a screen that another tab’s sign-in is about to replace', async () => {
  signIn()
  const service = stubService(answer(200, { success: true }))
  signInElsewhere()
  const press = adminRequest('/dashboard-blocks/7', { method: 'DELETE' })
  const failure = await failureOf(press)
  expect([isCancellationError(failure), isUnclear(failure)]).toEqual([true, false])
  expect(service.mock.calls.map(([address]) => address)).toEqual([expect.stringMatching(/profile$/)])
})

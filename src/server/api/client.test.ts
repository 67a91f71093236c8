import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { appForegroundMarker } from './appForegroundMarker'
import { createApiClient } from './client'
import { keepalive, noRefresh, noRetry } from './requestOptions'
import { testClient } from './testClient'

const stopBackgroundLocation = vi.hoisted(() => vi.fn())
vi.mock('../auth/stopBackgroundLocation', () => ({
  stopBackgroundLocationOnAuthExpiry: stopBackgroundLocation,
}))

const log = vi.fn()
let minute = 0
beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockImplementation(log)
})

it.each([
  [400, { message: 'Укажите сумму', error: 'other' }, 'Укажите сумму'],
  [400, { message: '', error: 'Укажите сумму' }, 'Укажите сумму'],
  [403, { error: { code: 1 } }, 'Доступ запрещен. У вас нет прав для выполнения этого действия'],
  [413, '<html>', 'Такие большие файлы сервер не принимает'],
  [418, '<html>', 'Ошибка 418. Пожалуйста, попробуйте позже'],
])('says what has failed: %s %j', async (status, data, userMessage) => {
  const { client } = testClient(() => ({ status, data }))
  await expect(client.get('/a')).rejects.toMatchObject({ userMessage })
})

it('says when there is no connection', async () => {
  const { client } = testClient(() => 'lost')
  await expect(client.post('/a', {}, noRetry)).rejects.toMatchObject({
    userMessage: 'Нет связи с сервером. Проверьте подключение к интернету',
  })
})

it.each([
  ['nobody', 'lost', 'failure'],
  ['a proxy', { status: 502, data: '<h1>Bad Gateway</h1>' }, 'failure'],
  ['the service, however busy', { status: 503, data: { success: false } }, 'success'],
  ['the service', { status: 409 }, 'success'],
] as const)('tells the page who has answered: %s', async (_, answer, told) => {
  vi.useFakeTimers({ now: Date.now() + 60_000 * ++minute }) // it isn't told too often
  const heard = vi.fn()
  for (const name of ['success', 'failure'])
    addEventListener(`kivrel:api-connectivity-${name}`, () => heard(name), { once: true })
  await testClient(() => answer)
    .client.post('/a', {}, noRetry)
    .catch(() => {})
  expect(heard.mock.calls).toEqual([[told]])
  vi.useRealTimers()
})

it('adds no header of its own to what outlives the page: the service allows phones only those it knows', async () => {
  const fetch = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ success: true }))
  await createApiClient().client.post('/calls/1/end', {}, keepalive)
  const [sent] = fetch.mock.lastCall as [Request]
  expect([...sent.headers.keys()]).toEqual(['accept', 'content-type', 'x-app-version'])
})

it.each(['<!doctype html><title>Wi-Fi</title>', '{"success":true,"da'])(
  'takes for a lost connection what the service has not said: %s',
  async data => {
    const { client } = testClient(() => ({ status: 200, data }))
    await expect(client.post('/a')).rejects.toMatchObject({
      code: 'ERR_NETWORK',
      userMessage: 'Нет связи с сервером. Проверьте подключение к интернету',
    })
  },
)

it('logs a failure without anything that could tell on people', async () => {
  const { client, setToken } = testClient(() => ({ status: 500, data: { message: 'secret' } }))
  setToken('secret')
  const request = client.post('/api/v1/users/secret?q=secret', { text: 'secret' })
  expect(JSON.stringify(await request.catch(failure => failure))).not.toContain('secret')
  expect(log.mock.calls).toEqual([
    [
      'API request failed',
      {
        status: 500,
        code: 'ERR_BAD_RESPONSE',
        method: 'POST',
        transportFailure: false,
        operation: 'users',
        attemptElapsedMs: expect.any(Number),
        timeoutMs: 20_000,
      },
    ],
  ])
})

it.each([
  ['a wrong password', '/auth/login', noRefresh],
  ['a spent refresh token', '/auth/refresh', {}],
  ['a probe', '/health', { connectivityProbe: true }],
  ['a request that was given up', '/a', { signal: AbortSignal.abort() }],
  ['word that comes after the end of a call', '/calls/7/ice-candidate', {}, 409],
  ['an administrator whose code is still to come', '/admin/login', noRefresh, 428],
  ['a locked administrator', '/admin/login', noRefresh, 423],
  ['a payment that nobody has made yet', '/payments/help-request/7', {}, 404],
])('logs nothing for %s', async (_, url, options, status = 401) => {
  const { client } = testClient(() => ({ status }))
  await expect(client.post(url, {}, options)).rejects.toThrow()
  expect(log).not.toHaveBeenCalled()
})

it('gives no reply to anybody but the sign-in that asked', async () => {
  const { client, setToken } = testClient(() => {
    setToken(null, { replaceSession: true })
    return { status: 200 }
  })
  setToken('token')
  await expect(client.get('/a')).rejects.toMatchObject({
    code: 'ERR_AUTH_SESSION_STALE',
    isAuthSessionStale: true,
  })
})

it('ends the sending of positions that the service refuses', async () => {
  const { client, setToken } = testClient(() => ({ status: 403 }))
  setToken('token')
  await client.post('/location/update').catch(() => {})
  expect(stopBackgroundLocation).toHaveBeenCalledExactlyOnceWith('background_endpoint_403', {
    expectedAuthToken: 'token',
    isCurrent: expect.any(Function),
  })
})

it('tells the service whether somebody has the application in front of them, by the header that is set', async () => {
  const setHeader = vi.spyOn(settings, 'foregroundHeader', 'get').mockReturnValue('X-Seen')
  const states: unknown[] = []
  const { client } = testClient(({ headers }) => {
    states.push(Object.entries(headers).find(([, value]) => value === 'KivrelForeground')?.[0])
    return { status: 200 }
  })
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible')
  await client.get('/a')
  appForegroundMarker.start()
  await client.get('/a')
  setHeader.mockReturnValue('')
  await client.get('/a')
  setHeader.mockReturnValue('X-Seen')
  appForegroundMarker.setNativeActive(false)
  await client.get('/a')
  expect(states).toEqual([undefined, 'X-Seen', undefined, undefined])
})

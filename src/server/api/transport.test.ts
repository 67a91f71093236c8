import type { AxiosError } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { keyed, noRetry, unshared } from './requestOptions'
import { capturedTokenRequestConfig } from './requestErrors'
import { testClient, type Answer } from './testClient'

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  return () => vi.useRealTimers()
})

const tick = () => vi.advanceTimersByTimeAsync(0)
const slow = async (): Promise<Answer> => {
  await new Promise(resolve => setTimeout(resolve, 20_000))
  return 'lost'
}

it.each([
  ['a GET without a reply', 'get', {}, 'lost', 3],
  ['a GET answered 502', 'get', {}, { status: 502 }, 3],
  ['a GET answered 500', 'get', {}, { status: 500 }, 1],
  ['a GET that wants no repetition', 'get', noRetry, 'lost', 1],
  ['a POST answered 503', 'post', {}, { status: 503 }, 1],
  ['a POST with a key answered 503', 'post', keyed('key-0001'), { status: 503 }, 3],
  ['a POST with a key answered by a hotel', 'post', keyed('key-0001'), { status: 200, data: '<h1>Wi-Fi' }, 3],
  ['a POST marked as safe', 'post', { retrySafe: true }, 'lost', 3],
  ['a POST that is worth trying again', 'post', { retrySafe: true, retryFaults: true }, { status: 500 }, 3],
  ['a GET that has used up its time', 'get', {}, slow, 1],
  ['a GET with new time for each attempt', 'get', { resetTimeout: true }, slow, 3],
] as const)('sends %s as often as is safe', async (_, method, options, answer, attempts) => {
  const { client, sent } = testClient(() => (typeof answer === 'function' ? answer() : answer))
  const failed = expect(client.request({ url: '/chats', method, ...options })).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(70_000)
  await failed
  expect(sent).toHaveLength(attempts)
})

it('gives the reply of a repetition, and repeats nothing for an earlier sign-in', async () => {
  const answers: Answer[] = ['lost', { status: 200, data: ['here'] }, 'lost']
  const { client, sent, setToken } = testClient(() => answers.shift()!)
  const reply = client.get('/chats')
  await vi.advanceTimersByTimeAsync(1000)
  expect(await reply).toEqual(['here'])

  const stale = expect(client.get('/chats')).rejects.toMatchObject({ code: 'ERR_AUTH_SESSION_STALE' })
  await tick()
  setToken(null, { replaceSession: true })
  await vi.advanceTimersByTimeAsync(1000)
  await stale
  expect(sent).toHaveLength(3)
})

it('shares one request between identical GETs, unless somebody could give it up or wants their own', async () => {
  const { client, sent } = testClient(({ params }) => ({ status: 200, data: `{"of":"${params?.of}"}` }))
  const signal = new AbortController().signal
  const same = { params: { of: 'Анна' } }
  const replies = await Promise.all([client.get('/chats', same), client.get('/chats', same)])
  expect(replies).toEqual([{ of: 'Анна' }, { of: 'Анна' }])
  expect(sent.splice(0)).toHaveLength(1)

  const [one, other] = ['one', 'other'].map(capturedTokenRequestConfig)
  const own = [{}, { signal }, unshared, one, other, same]
  await Promise.all(own.map(options => client.get('/chats', options)))
  expect(sent).toHaveLength(own.length)
})

it('gives everybody who shares a failure an error of their own', async () => {
  const { client, sent } = testClient(() => ({ status: 500 }))
  const failure = () => client.get<never>('/chats').catch((error: AxiosError) => error)
  const [one, other] = await Promise.all([failure(), failure()])
  expect(sent).toHaveLength(1)
  expect(one).not.toBe(other)
  expect(one.config).not.toBe(other.config)
})

it('never answers a GET after a change by one from before it', async () => {
  const ends: (() => void)[] = []
  const { client } = testClient(async ({ method }) => {
    const data = { state: ends.length }
    if (method === 'get') await new Promise<void>(resolve => ends.push(resolve))
    return { status: 200, data }
  })
  const before = client.get('/chats')
  await client.post('/chats')
  const after = client.get('/chats')
  await tick()
  ends.forEach(end => end())
  expect(await Promise.all([before, after])).toEqual([{ state: 0 }, { state: 1 }])
})

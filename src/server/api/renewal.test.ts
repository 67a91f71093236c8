import { beforeEach, expect, it, vi } from 'vitest'
import { testClient, type Answer } from './testClient'

const auth = vi.hoisted(() => ({
  replaceRefusedToken: vi.fn(),
  isRejectedSessionUnrefreshable: vi.fn(),
  logoutRejectedSessionIfCurrent: vi.fn(),
}))
vi.mock('../auth/authStore', () => ({ useAuthStore: () => auth }))

beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
})

/** The service refuses "old"; what it says to "new" is up to the test. */
function signedIn(toNew: (url: string) => Answer = url => ({ status: 200, data: [url] })) {
  const api = testClient(({ headers, url }) =>
    headers.get('Authorization') === 'Bearer new' ? toNew(url!) : { status: 401 },
  )
  api.setToken('old', { replaceSession: true })
  auth.replaceRefusedToken.mockImplementation(async () => {
    api.setToken('new')
    return 'new'
  })
  return api
}

const refusal = (status: number) => Object.assign(new Error('refused'), { response: { status } })

it('renews a token once for three requests and sends those that waited first', async () => {
  const { client, sent } = signedIn()
  expect(await Promise.all(['/a', '/b', '/c'].map(url => client.get(url)))).toEqual([['/a'], ['/b'], ['/c']])
  expect(sent.slice(3)).toEqual(['/b Bearer new', '/c Bearer new', '/a Bearer new'])
  expect(auth.replaceRefusedToken).toHaveBeenCalledOnce()
})

it('gives callers of one shared request an outcome each', async () => {
  const { client, sent } = signedIn()
  expect(await Promise.all([client.get('/a'), client.get('/a')])).toEqual([['/a'], ['/a']])
  expect(sent).toEqual(['/a Bearer old', '/a Bearer new'])
})

it('signs nobody out when a repeated request is refused', async () => {
  const { client, sent } = signedIn(url => ({ status: url === '/a' ? 403 : 401 }))
  const outcomes = await Promise.allSettled([client.get('/a'), client.get('/b')])
  expect(outcomes).toMatchObject([
    { reason: { response: { status: 403 } } },
    { reason: { response: { status: 401 } } },
  ])
  expect(sent).toHaveLength(4)
  expect(auth.replaceRefusedToken).toHaveBeenCalledOnce()

  await expect(client.get('/c')).rejects.toMatchObject({ response: { status: 401 } })
  expect(auth.replaceRefusedToken).toHaveBeenCalledTimes(2)
  expect(auth.logoutRejectedSessionIfCurrent).not.toHaveBeenCalled()
})

it.each([
  ['refused', () => Promise.reject(refusal(401)), { response: { status: 401 } }, true],
  ['lost', () => Promise.reject(new Error('Network Error')), { message: 'Network Error' }, false],
  ['empty', async () => null, { message: 'Token refresh returned no accessToken' }, false],
])('tells everybody of a %s renewal and signs out only if it is over', async (_, renew, failure, over) => {
  const { client } = signedIn()
  auth.replaceRefusedToken.mockImplementation(renew)
  const outcomes = await Promise.allSettled([client.get('/a'), client.get('/b')])
  expect(outcomes).toMatchObject([{ reason: failure }, { reason: failure }])
  expect(auth.logoutRejectedSessionIfCurrent.mock.calls).toEqual(over ? [['old']] : [])
})

it('signs out when there is nothing to renew the sign-in with', async () => {
  const { client } = signedIn()
  auth.replaceRefusedToken.mockResolvedValue(null)
  auth.isRejectedSessionUnrefreshable.mockImplementation(token => token === 'old')
  await expect(client.get('/a')).rejects.toMatchObject({ code: 'AUTH_SESSION_UNREFRESHABLE' })
  expect(auth.logoutRejectedSessionIfCurrent).toHaveBeenCalledWith('old')
})

it('lets a new sign-in begin while the old one is being renewed', async () => {
  const { client, setToken } = signedIn()
  let end = (_token: null) => {}
  auth.replaceRefusedToken.mockReturnValueOnce(new Promise(resolve => (end = resolve)))
  const outcomes = Promise.allSettled([client.get('/a'), client.get('/b')])
  await vi.waitFor(() => expect(auth.replaceRefusedToken).toHaveBeenCalled())
  setToken('old', { replaceSession: true })
  expect(await client.get('/c')).toEqual(['/c'])
  end(null)
  const stale = { reason: { code: 'ERR_AUTH_SESSION_STALE' } }
  expect(await outcomes).toMatchObject([stale, stale])
})

it.each([
  ['the renewal itself', '/auth/refresh', {}],
  ['a request that wants none', '/auth/login', { skipAuthRefresh: true }],
  ['a request without a bearer', '/chats', { headers: { Authorization: null } }],
])('renews nothing for %s', async (_, url, options) => {
  const { client } = signedIn()
  await expect(client.post(url, {}, options)).rejects.toMatchObject({ response: { status: 401 } })
  expect(auth.replaceRefusedToken).not.toHaveBeenCalled()
})

import { mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, defineStore } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { createRouter, createWebHistory, type Router } from 'vue-router'
import { endEveryRun } from '@/lib/useLatest'
import type { AuthBootstrapState } from '@/server/auth/session'
import { settings } from '@/settings'
import { loadAnalyticsTagScript } from './loadAnalyticsTagScript'
import { isQuestionOpen } from './question'
import { useOptionalAnalytics, type AnalyticsConsentController } from './useOptionalAnalytics'

const KEY = 'kivrel.optional-analytics.v1'
const stored = () => JSON.parse(localStorage.getItem(KEY)!)?.choice
const store = (choice: string) => localStorage.setItem(KEY, JSON.stringify({ revision: 1, choice }))
const settled = () => new Promise(resolve => setTimeout(resolve))

const useAuthStore = defineStore('auth', () => {
  const user = ref<{ id: string } | null>(null)
  const token = ref<string | null>(null)
  const authBootstrapState = ref<AuthBootstrapState>('idle')
  function settle(id: string | null) {
    endEveryRun()
    user.value = id ? { id } : null
    token.value = id
    authBootstrapState.value = id ? 'verified' : 'anonymous'
  }
  async function register() {
    settle('anna')
    return { data: {} }
  }
  return { user, token, authBootstrapState, settle, register }
})
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => useAuthStore() }))

/** The consent of the account on the service. */
let consent: { revision: number; accepted: boolean }
const request = vi.fn(async ({ method }: { method: string; data?: object; signal: AbortSignal }) => {
  if (method !== 'GET') consent = { revision: consent.revision + 1, accepted: method !== 'DELETE' }
  return { success: true, data: consent }
})
vi.mock('@/server/api/client', () => ({ client: { request: (sent: never) => request(sent) } }))
const sent = () => request.mock.calls.map(([{ method }]) => method)

vi.mock('./loadAnalyticsTagScript')
const ym = vi.fn((_counter: number, command: string, answer: unknown) => {
  if (command === 'getClientID') (answer as (id: string) => void)('777')
})
const commands = () => ym.mock.calls.map(([, command]) => command).filter(name => name !== 'getClientID')
const counted = () =>
  ym.mock.calls.filter(([, name]) => name === 'hit').map(([, , url]) => new URL(url as string).pathname)

let auth: ReturnType<typeof useAuthStore>
let router: Router
let page: VueWrapper | undefined

/** Opens the application; the check of the sign-in is still to come. */
async function open(path = '/'): Promise<AnalyticsConsentController> {
  const screen = { render: () => null }
  router = createRouter({
    history: createWebHistory(),
    routes: [{ path: '/:path(.*)', component: screen }],
  })
  await router.push(path)
  let analytics: AnalyticsConsentController | null = null
  const setup = () => void (analytics = useOptionalAnalytics())
  page = mount({ ...screen, setup }, { global: { plugins: [createPinia(), router] } })
  auth = useAuthStore()
  return analytics!
}

beforeEach(() => {
  vi.mocked(loadAnalyticsTagScript).mockResolvedValue(ym)
  Object.assign(settings, { analyticsCounter: '42', origin: location.origin })
  localStorage.clear()
  consent = { revision: 4, accepted: false }
})
afterEach(() => {
  page?.unmount()
  vi.restoreAllMocks()
  vi.clearAllMocks()
})

it('counts each visit to a landing page once, and no other page', async () => {
  store('accepted')
  await open('/')
  expect(commands()).toEqual([])
  auth.settle(null)
  await settled()
  expect(ym).toHaveBeenCalledWith(42, 'hit', `${location.origin}/`, {
    title: 'Kivrel',
    referer: `${location.origin}/`,
  })
  auth.authBootstrapState = 'checking'
  auth.authBootstrapState = 'anonymous'
  await settled()
  expect(counted()).toEqual(['/'])

  for (const path of ['/register', '/login', '/register?ref=ANNA', '/']) {
    await router.push(path)
    await settled()
  }
  expect(counted()).toEqual(['/', '/register', '/'])
  await router.push('/login')
  expect(commands().at(-1)).toBe('destruct')
})

it('counts no visitor who comes from elsewhere', async () => {
  store('accepted')
  vi.spyOn(document, 'referrer', 'get').mockReturnValue('https://search.example/')
  await open('/')
  auth.settle(null)
  await settled()
  expect(loadAnalyticsTagScript).not.toHaveBeenCalled()
})

it('does not count a page that was left before the counter came', async () => {
  store('accepted')
  let arrive = (_counter: typeof ym) => {}
  vi.mocked(loadAnalyticsTagScript).mockReturnValue(new Promise(resolve => (arrive = resolve)))
  await open('/')
  auth.settle(null)
  await router.push('/login')
  arrive(ym)
  await settled()
  expect(ym).not.toHaveBeenCalled()
})

it('begins and ends with the choice of a guest', async () => {
  const analytics = await open('/')
  auth.settle(null)
  expect(analytics.read()).toBe('unknown')
  expect(await analytics.choose('accepted')).toEqual({ saved: true, choice: 'accepted' })
  await settled()
  expect([stored(), commands()]).toEqual(['accepted', ['init', 'hit']])
  expect(await analytics.choose('declined')).toEqual({ saved: true, choice: 'declined' })
  expect([stored(), commands().at(-1), sent()]).toEqual(['declined', 'destruct', []])
})

it('takes a refusal, but no consent, while nobody knows who is here', async () => {
  const analytics = await open('/')
  expect(await analytics.choose('accepted')).toEqual({ saved: false, choice: 'unknown' })
  expect(stored()).toBeUndefined()

  store('accepted')
  consent.accepted = true
  expect(await analytics.choose('declined')).toEqual({ saved: true, choice: 'declined' })
  auth.settle('anna')
  await settled()
  expect([stored(), sent(), commands()]).toEqual(['declined', ['DELETE'], []])
})

it.each([
  ['leaves alone what an account has allowed elsewhere', 'unknown', true, []],
  ['withdraws what an account has declined here', 'declined', true, ['DELETE']],
  ['asks no account that has not agreed', 'accepted', false, ['GET']],
  ['renews the consent of an account', 'accepted', true, ['GET', 'PATCH']],
])('%s', async (_, choice, accepted, expected) => {
  store(choice)
  consent.accepted = accepted
  await open('/')
  auth.settle('anna')
  await settled()
  expect(sent()).toEqual(expected)
  expect([consent.accepted, counted()]).toEqual([
    accepted && choice !== 'declined',
    expected.includes('PATCH') ? ['/'] : [],
  ])
})

it('allows for an account only what the service confirms', async () => {
  const analytics = await open('/map')
  auth.settle('anna')
  await settled()
  request.mockClear()
  expect(await analytics.choose('accepted')).toEqual({ saved: true, choice: 'accepted' })
  expect(request.mock.calls[1]![0].data).toEqual({ revision: 4, clientId: null, policyRevision: 1 })

  request.mockClear()
  request.mockImplementationOnce(async () => ({ success: true, data: { revision: -1, accepted: true } }))
  expect(await analytics.choose('accepted')).toEqual({ saved: false, choice: 'declined' })
  expect([stored(), sent()]).toEqual(['declined', ['GET', 'DELETE']])
})

it('lets nobody wait for the service to hear of a refusal', async () => {
  const analytics = await open('/map')
  auth.settle('anna')
  await settled()
  request.mockReturnValueOnce(new Promise(() => {}))
  expect(await analytics.choose('declined')).toEqual({ saved: true, choice: 'declined' })
  expect(sent()).toEqual(['DELETE'])
})

it.each([
  ['a newer choice', (analytics: AnalyticsConsentController) => analytics.choose('accepted'), 'accepted'],
  ['a sign-out', () => auth.settle(null), 'declined'],
])('does not save what %s overtakes', async (_, overtake, held) => {
  const analytics = await open('/map')
  auth.settle('anna')
  await settled()
  request.mockImplementationOnce(
    ({ signal }) => new Promise((_, reject) => signal.addEventListener('abort', reject)),
  )
  const allowing = analytics.choose('accepted')
  await settled()
  void overtake(analytics)
  expect(await allowing).toEqual({ saved: false, choice: 'declined' })
  await settled()
  expect([analytics.read(), stored()]).toEqual([held, held])
})

it('does not count when the choice can not be stored', async () => {
  const analytics = await open('/')
  auth.settle(null)
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full')
  })
  expect(await analytics.choose('accepted')).toEqual({ saved: false, choice: 'declined' })
  expect([analytics.read(), commands()]).toEqual(['declined', []])
})

it('takes the consent of a guest along into the new account', async () => {
  store('accepted')
  await open('/register')
  auth.settle(null)
  await settled()
  await auth.register()
  await settled()
  expect(sent().slice(-2)).toEqual(['GET', 'PUT'])
  expect(request.mock.lastCall![0].data).toMatchObject({ clientId: '777' })
  expect(counted()).toEqual(['/register'])
})

it.each([
  ['declines here what is declined there', 'accepted', 'declined', 'declined'],
  ['asks again when the storage is cleared', 'accepted', null, 'unknown'],
  ['leaves a consent given there alone', 'unknown', 'accepted', 'accepted'],
  ['leaves alone who has changed their mind there', 'declined', 'accepted', 'accepted'],
  ['goes on when both tabs agree', 'accepted', 'accepted', 'accepted'],
])('follows other tabs: %s', async (_, here, there, expected) => {
  store(here)
  const analytics = await open('/')
  auth.settle(null)
  if (there) store(there)
  else localStorage.clear()
  const key = there && KEY
  window.dispatchEvent(new StorageEvent('storage', { key, storageArea: localStorage }))
  await settled()
  expect([analytics.read(), isQuestionOpen.value]).toEqual([expected, expected === 'unknown'])
  // A consent given there counts here from the next start on.
  expect(counted()).toEqual(here === there ? ['/'] : [])
})

it('is not there without a counter', async () => {
  settings.analyticsCounter = ''
  expect(await open('/')).toBeNull()
})

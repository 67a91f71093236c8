import { mount } from '@vue/test-utils'
import { reactive } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { plugins } from '@/phone/nativePlugins'
import { useSignInCheck } from './useSignInCheck'

const phone = vi.hoisted(() => ({
  isNative: true,
  /** What the phone has been told, in order. */
  calls: [] as unknown[][],
  /** Runs while the phone takes the token. */
  meanwhile: () => {},
}))
vi.mock('@/lib/nativeShell', async original => ({
  ...(await original<object>()),
  isNativeShell: () => phone.isNative,
}))
vi.mock('@/server/secureStorage', () => ({
  secureStorage: {
    async set(key: string, token: string) {
      phone.calls.push(['keep', key, token])
      return { success: true }
    },
  },
}))

const auth = vi.hoisted(() => ({ store: {} as Record<string, unknown> }))
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => auth.store }))

let generation = 0
beforeEach(() => {
  vi.spyOn(plugins, 'init').mockResolvedValue()
  vi.spyOn(plugins, 'updateAuthToken').mockImplementation(async token => {
    phone.calls.push(['token', token])
    phone.meanwhile()
    return { success: true }
  })
  vi.spyOn(plugins, 'clearAuthTokenIfCurrent').mockImplementation(async token => {
    phone.calls.push(['clear', token])
    return { success: true }
  })
  vi.spyOn(plugins, 'startBackgroundLocation').mockImplementation(async () => {
    phone.calls.push(['track'])
    return { success: true }
  })
  Object.assign(phone, { isNative: true, calls: [], meanwhile: () => {} })
  localStorage.clear()
  auth.store = reactive({
    user: { id: 'anna', is_available_to_help: true },
    token: 'annas',
    authBootstrapState: 'verified',
    checkAuth: async () => {},
    captureAuthSession: () => ({ generation, authToken: auth.store.token }),
    isAuthSessionCurrent: (session: { generation: number }) => session.generation === generation,
  })
})

async function start(path = '/support') {
  const component = {}
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:all(.*)', component }],
  })
  await router.push(path)
  let settle!: () => Promise<void>
  mount({ setup: () => (({ settle } = useSignInCheck()), () => null) }, { global: { plugins: [router] } })
  await settle()
  return router
}

it('hands a confirmed sign-in to the phone, which tracks a helper again', async () => {
  await start()
  expect(phone.calls).toEqual([['token', 'annas'], ['track'], ['keep', 'auth_token', 'annas']])
})

it('leaves nothing on the phone when somebody signs out meanwhile', async () => {
  phone.meanwhile = () => {
    generation++
    auth.store.token = null
  }
  await start()
  expect(phone.calls).toEqual([
    ['token', 'annas'],
    ['clear', 'annas'],
  ])
})

it('takes the token off the phone when nobody is signed in', async () => {
  Object.assign(auth.store, { user: null, token: null, authBootstrapState: 'anonymous' })
  await start()
  expect(phone.calls).toEqual([['token', '']])
})

it('lets the phone go on while the service can’t be asked', async () => {
  auth.store.authBootstrapState = 'offline-cached'
  await start()
  expect(phone.calls).toEqual([])
})

it.each([
  ['/register', '/map'],
  ['/register?redirect=/friends', '/friends'],
  ['/dashboard', '/dashboard'],
])('leads people who are remembered from %s to %s', async (from, to) => {
  phone.isNative = false
  localStorage.setItem('rememberMe', 'true')
  const router = await start(from)
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe(to))
  expect(phone.calls).toEqual([])
})

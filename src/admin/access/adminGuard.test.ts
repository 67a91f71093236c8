import { beforeEach, expect, it, vi } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { testToken } from '@/server/auth/testToken'
import { router } from '@/shell/router'
import { open, resetToSignedOut } from '@/shell/testRouter'
import { adminSessionStatus } from './adminSession'
import { answer, storeAsOtherTab, stubService, testSignInReply } from './testAdmin'

vi.mock('@/shell/routes', async importOriginal => {
  const { stripRouteComponents } = await import('@/shell/stripRouteComponents')
  const { routes, ...others } = await importOriginal<{ routes: RouteRecordRaw[] }>()
  return { ...others, routes: stripRouteComponents(routes) }
})

const shownPath = () => router.currentRoute.value.fullPath

beforeEach(resetToSignedOut)

it('leads a driver to the sign-in without asking the service', async () => {
  localStorage.setItem('token', testToken())
  localStorage.setItem('rememberMe', 'true')
  const service = stubService(answer(500))
  expect((await open('/admin/users')).fullPath).toBe('/admin/login?redirect=/admin/users')
  expect(service).not.toHaveBeenCalled()
})

const logs = { role: 'admin', permissions: { logs_access: true } }
const people = { role: 'moderator', permissions: { user_management: true } }

it.each([
  [{}, '/admin/login?redirect=/admin/logs', '/admin/dashboard'],
  [{}, '/admin/roles', '/admin/roles'],
  [logs, '/admin', '/admin/logs'],
  [people, '/admin/finance', '/admin/users'],
  [people, '/admin/reports/', '/admin/users'],
  [{ role: 'moderator' }, '/admin/users', '/admin/login?redirect=/admin/users'],
])('%j come from %s to %s', async (rights, address, end) => {
  const given = testSignInReply(rights)
  storeAsOtherTab(given)
  stubService(answer(200, { success: true, admin: given.admin }))
  expect((await open(address)).fullPath).toBe(end)
})

it.each([
  ['stay where the service fails', answer(503), '/admin/logs?level=error'],
  ['leave when it refuses them', answer(423), '/admin/login?redirect=/admin/logs?level=error'],
  [
    'leave when they lose the right',
    answer(200, { success: true, admin: testSignInReply(people).admin }),
    '/admin/users',
  ],
])('%s', async (_, later, end) => {
  const given = testSignInReply(logs)
  storeAsOtherTab(given)
  stubService(answer(200, { success: true, admin: given.admin }))
  await open('/admin/logs?level=error')
  stubService(later)
  window.dispatchEvent(new Event('focus'))
  await expect.poll(() => adminSessionStatus.value).not.toBe('refreshing')
  await expect.poll(shownPath).toBe(end)
})

it.each(['is shown', 'is still loading'])(
  'leave when another tab signs out while the screen %s',
  async moment => {
    vi.useFakeTimers()
    const given = testSignInReply()
    storeAsOtherTab(given)
    stubService(answer(200, { success: true, admin: given.admin }))
    async function signOutElsewhere() {
      localStorage.clear()
      window.dispatchEvent(new StorageEvent('storage', { key: 'adminToken', storageArea: localStorage }))
      await vi.advanceTimersByTimeAsync(50)
    }
    const stop = moment === 'is shown' ? () => {} : router.beforeResolve(signOutElsewhere)
    await open('/admin/users')
    stop()
    await signOutElsewhere()
    expect(shownPath()).toBe('/admin/login?redirect=/admin/users')
  },
)

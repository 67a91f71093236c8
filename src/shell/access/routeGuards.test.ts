import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { testToken } from '@/server/auth/testToken'
import { router } from '../router'
import { adminSessionStatus } from './adminSession'
import { answer, storeElsewhere, stubService, testAdmin } from './testAdmin'

// The ways between the screens are tried here, not the screens.
vi.mock('../routes', async importOriginal => {
  const { routes } = await importOriginal<{ routes: RouteRecordRaw[] }>()
  return { routes: routes.map(route => (route.component ? { ...route, component: {} } : route)) }
})
vi.stubGlobal('scrollTo', () => {})

async function open(address: string) {
  await router.push(address)
  return router.currentRoute.value
}
const shownPath = () => router.currentRoute.value.fullPath

beforeEach(async () => {
  await open('/legal')
  localStorage.clear()
})

describe('without asking the service', () => {
  const driver = { token: testToken() }
  const expired = { token: testToken({ exp: 1 }) }
  it.each([
    ['a visitor', '/my-requests?tab=2#last', '/login', {}, '/my-requests?tab=2#last'],
    ['a visitor', '/', '/', {}],
    ['somebody with a broken token', '/map', '/login', { token: 'a.b.c' }, '/map'],
    ['somebody with an expired token', '/map', '/login', expired, '/map'],
    ['somebody who can renew it', '/map', '/map', { ...expired, refreshToken: testToken() }],
    ['a driver', '/', '/dashboard', driver],
    ['a driver', '/login', '/dashboard', driver],
    ['a driver', '/login?redirect=%2Ffriends%3Fa%3D1%23b', '/friends?a=1#b', driver],
    ['a driver', '/login?redirect=//evil.example', '/dashboard', driver],
    ['a driver', '/login?redirect=/register', '/dashboard', driver],
    ['a driver', '/admin/users', '/admin/login', driver, '/admin/users'],
  ])('leads %s from %s to %s', async (_, address, end, stored, redirect?: string) => {
    const service = stubService(answer(500))
    Object.entries({ ...stored, rememberMe: 'true' }).forEach(entry => localStorage.setItem(...entry))
    const { path, fullPath, query } = await open(address)
    expect(redirect ? path : fullPath).toBe(end)
    expect(query.redirect).toBe(redirect)
    expect(service).not.toHaveBeenCalled()
  })
})

describe('administrators', () => {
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
    const given = testAdmin(rights)
    storeElsewhere(given)
    stubService(answer(200, { success: true, admin: given.admin }))
    expect((await open(address)).fullPath).toBe(end)
  })

  it.each([
    ['stay where the service fails', answer(503), '/admin/logs?level=error'],
    ['leave when it refuses them', answer(423), '/admin/login?redirect=/admin/logs?level=error'],
    [
      'leave when they lose the right',
      answer(200, { success: true, admin: testAdmin(people).admin }),
      '/admin/users',
    ],
  ])('%s', async (_, later, end) => {
    const given = testAdmin(logs)
    storeElsewhere(given)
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
      const given = testAdmin()
      storeElsewhere(given)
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
})

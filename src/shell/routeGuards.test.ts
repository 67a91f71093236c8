import { beforeEach, expect, it, vi } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { testToken } from '@/server/auth/testToken'
import { isSignedIn } from './root/presence'
import { open, resetToSignedOut } from './testRouter'

vi.mock('./routes', async importOriginal => {
  const { stripRouteComponents } = await import('./stripRouteComponents')
  const { routes, ...others } = await importOriginal<{ routes: RouteRecordRaw[] }>()
  return { ...others, routes: stripRouteComponents(routes) }
})

beforeEach(resetToSignedOut)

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
  ['somebody whose sign-in could not be renewed', '/login', '/login', { refreshToken: testToken() }],
])('leads %s from %s to %s', async (_, address, end, stored, redirect?: string) => {
  const service = vi.fn()
  vi.stubGlobal('fetch', service)
  Object.entries({ ...stored, rememberMe: 'true' }).forEach(entry => localStorage.setItem(...entry))
  isSignedIn.value = 'token' in stored
  const { path, fullPath, query } = await open(address)
  expect(redirect ? path : fullPath).toBe(end)
  expect(query.redirect).toBe(redirect)
  expect(service).not.toHaveBeenCalled()
})

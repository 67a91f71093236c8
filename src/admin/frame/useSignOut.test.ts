import { createApp } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { router } from '@/shell/router'
import { open, resetToSignedOut } from '@/shell/testRouter'
import { useToast } from '@/shell/toasts/useToast'
import { readAdminSession, storeAdminSession } from '../access/adminSession'
import { stubService, testSignInReply } from '../access/testAdmin'
import { useSignOut } from './useSignOut'

vi.mock('@/shell/routes', async importOriginal => {
  const { stripRouteComponents } = await import('@/shell/stripRouteComponents')
  const { routes, ...others } = await importOriginal<{ routes: RouteRecordRaw[] }>()
  return { ...others, routes: stripRouteComponents(routes) }
})

const { toasts, clearAll } = useToast()

function signIn() {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
}

beforeEach(async () => {
  await resetToSignedOut()
  clearAll()
})

it.each([
  ['is confirmed', 200, () => {}, '/admin/login', 0],
  ['is not', 500, () => {}, '/admin/login?logout=unconfirmed', 0],
  ['is not, and people have gone on', 500, () => open('/legal'), '/legal', 1],
  ['is not, and somebody has signed in again', 500, signIn, '/admin/login', 0],
])('leads to the sign-in at once; a sign-out that %s', async (_, status, meanwhile, end, notices) => {
  signIn()
  await open('/admin/blocks?type=tip')
  let reply = (_response: Response) => {}
  stubService(() => new Promise(resolve => (reply = resolve)))
  let signOut = async () => {}
  createApp({ setup: () => void (signOut = useSignOut()), render: () => null })
    .use(router)
    .mount(document.createElement('div'))

  const signedOut = signOut()
  expect(readAdminSession()).toBeNull()
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/login'))
  await meanwhile()
  reply(new Response('{"success":true}', { status }))
  await signedOut
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe(end))
  expect(toasts.value).toHaveLength(notices)
})

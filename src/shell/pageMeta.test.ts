import {
  createMemoryHistory,
  createRouter,
  type RouteLocationNormalized,
  type RouteRecordRaw,
} from 'vue-router'
import { expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { applyRouteSeo } from './pageMeta'
import { routes } from './routes'
import { open } from './testRouter'

vi.mock('./routes', async importOriginal => {
  const { stripRouteComponents } = await import('./stripRouteComponents')
  const { routes, ...others } = await importOriginal<{ routes: RouteRecordRaw[] }>()
  return { ...others, routes: stripRouteComponents(routes) }
})

const router = createRouter({ history: createMemoryHistory(), routes })
const resolve = (address: string) => router.resolve(address) as RouteLocationNormalized

/** What search engines read: the address of the page, and whether they may show it. */
function readTags() {
  return [...document.head.children].map(tag => tag.getAttribute('href') ?? tag.getAttribute('content'))
}

it('tells search engines which pages are for everybody, and their addresses', () => {
  document.head.innerHTML =
    '<link rel="canonical" /><meta property="og:url" /><meta name="robots" content="all" />'

  for (const address of [
    '/dashboard',
    '/admin/users',
    '/login',
    '/email-verified',
    '/nowhere',
    '/city-chats?chat=7',
  ]) {
    const route = resolve(address)
    applyRouteSeo(route)
    expect(readTags()).toEqual([settings.origin + route.path, settings.origin + route.path, 'all', 'noindex'])
  }
  for (const address of ['/', '/legal', '/account-deletion', '/admin/login']) {
    applyRouteSeo(resolve(address))
    expect(readTags()).toEqual([settings.origin + address, settings.origin + address, 'all'])
  }
})

it('goes with every page that is opened', async () => {
  document.head.innerHTML = '<link rel="canonical" />'
  await open('/login?redirect=/map')
  expect(readTags()).toEqual([`${settings.origin}/login`, 'noindex'])
  await open('/legal?section=privacy')
  expect(readTags()).toEqual([`${settings.origin}/legal`])
})

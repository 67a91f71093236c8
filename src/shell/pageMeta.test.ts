import { createMemoryHistory, createRouter, type RouteLocationNormalized } from 'vue-router'
import { expect, it } from 'vitest'
import { settings } from '@/settings'
import { applyRouteSeo } from './pageMeta'
import { routes } from './routes'

const router = createRouter({ history: createMemoryHistory(), routes })
const resolve = (address: string) => router.resolve(address) as RouteLocationNormalized

it('tells search engines which pages are for everybody, and their addresses', () => {
  document.head.innerHTML =
    '<link rel="canonical" /><meta property="og:url" /><meta name="robots" content="all" />'
  const tags = () =>
    [...document.head.children].map(tag => tag.getAttribute('href') ?? tag.getAttribute('content'))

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
    expect(tags()).toEqual([settings.origin + route.path, settings.origin + route.path, 'all', 'noindex'])
  }
  for (const address of ['/', '/legal', '/account-deletion', '/admin/login']) {
    applyRouteSeo(resolve(address))
    expect(tags()).toEqual([settings.origin + address, settings.origin + address, 'all'])
  }
})

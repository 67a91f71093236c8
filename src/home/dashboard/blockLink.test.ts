import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { settings } from '@/settings'
import { routes } from '@/shell/routes'
import { stripRouteComponents } from '@/shell/stripRouteComponents'
import { blockLink } from './blockLink'

const isNativeShell = vi.hoisted(() => vi.fn(() => false))
vi.mock('@/lib/nativeShell', async original => ({ ...(await original<object>()), isNativeShell }))

const router = createRouter({ history: createMemoryHistory(), routes: stripRouteComponents(routes) })
const outside = (href: string) => ({ href, target: '_blank', rel: 'noopener noreferrer' })

it.each([
  ['/legal?section=about#a', { to: '/legal?section=about#a' }],
  [`${location.origin}/map`, { to: '/map' }],
  ['/news', outside(`${location.origin}/news`)],
  ['https://shop.invalid/a', outside('https://shop.invalid/a')],
  ['', null],
  ['#', null],
  ['tel:112', null],
  ['https://', null],
])('"%s" leads to %j', (address, link) => expect(blockLink(address, router)).toEqual(link))

it("knows the service's own pages in the phone's application, too", () => {
  isNativeShell.mockReturnValueOnce(true).mockReturnValueOnce(true)
  expect(blockLink('/map', router)).toEqual({ to: '/map' })
  expect(blockLink('/news', router)).toEqual(outside(`${settings.origin}/news`))
})

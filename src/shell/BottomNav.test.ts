import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import BottomNav from './BottomNav.vue'
import { useInvitationsStore } from './notices/invitationsStore'
import { isNavigating } from './root/presence'
import { routes } from './routes'
import { stripRouteComponents } from './stripRouteComponents'

beforeEach(() => {
  localStorage.clear()
  isNavigating.value = false
  setActivePinia(createPinia())
})

async function open(path: string) {
  const router = createRouter({ history: createMemoryHistory(), routes: stripRouteComponents(routes) })
  await router.push(path)
  return mount(BottomNav, { global: { plugins: [router] } })
}

it.each([
  ['/dashboard', 'Главная'],
  ['/messages', 'Чаты'],
  ['/create-request', undefined],
  ['/friends', undefined],
])('on %s it marks %s', async (path, marked) => {
  const nav = await open(path)
  expect(nav.findAll('[aria-current]').map(link => link.text())).toEqual(marked ? [marked] : [])
})

it('counts open invitations, and keeps out of the way while somebody is guided', async () => {
  const nav = await open('/map')
  const invitations = useInvitationsStore()
  for (let id = 1; id <= 12; id++) invitations.addInvitation({ helpRequestId: String(id) })
  isNavigating.value = true
  await nav.vm.$nextTick()
  const badge = nav.get('.count')
  expect(badge.text()).toBe('9+')
  expect(badge.attributes('aria-label')).toBe('Непрочитанных сообщений: 12')
  expect(nav.get('nav').isVisible()).toBe(false)
})

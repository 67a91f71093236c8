import { mount } from '@vue/test-utils'
import { createMemoryHistory, createRouter } from 'vue-router'
import { expect, it } from 'vitest'
import AppRoot from './AppRoot.vue'
import { routes } from './routes'
import { stripRouteComponents } from './stripRouteComponents'

it.each([
  ['/chats', '/my-chats', 'my-chats'],
  ['/admin', '/admin/dashboard', 'admin-dashboard'],
  ['/admin/terminal', '/diagnostics', 'diagnostics'],
  ['/admin/super', '/diagnostics', 'diagnostics'],
  ['/app/verified', '/profile', 'profile'],
  ['/account-deletion', '/account-deletion', 'delete-account'],
  ['/city-chats?chat=7', '/city-chats?chat=7', 'city-chats'],
  ['/requests/7', '/responses/7', 'responses'],
  ['/call/5', '/call/5', 'not-found'],
  ['/chat', '/chat', 'not-found'],
])('leads %s to %s, the screen %s', async (address, end, name) => {
  const router = createRouter({ history: createMemoryHistory(), routes: stripRouteComponents(routes) })
  await router.push(address)
  expect([router.currentRoute.value.fullPath, router.currentRoute.value.name]).toEqual([end, name])
})

it('makes a screen anew for another path, and keeps it for another query', async () => {
  const seen: string[] = []
  const screen = {
    props: ['chatType'],
    setup: (props: { chatType: string }) => {
      seen.push(props.chatType)
      return () => null
    },
  }
  const chats = routes.filter(({ name }) => name === 'chat' || name === 'direct-chat')
  const router = createRouter({
    history: createMemoryHistory(),
    routes: chats.map(chat => Object.assign({}, chat, { component: screen })),
  })
  await router.push('/chat/1')
  mount(AppRoot, { global: { plugins: [router] } })
  for (const address of ['/chat/1?message=5', '/chat/2', '/direct-chat/2']) await router.push(address)
  expect(seen).toEqual(['request', 'request', 'direct'])
})

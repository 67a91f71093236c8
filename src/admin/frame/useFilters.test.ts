import { flushPromises, mount } from '@vue/test-utils'
import * as v from 'valibot'
import { defineComponent } from 'vue'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { setPendingScreen } from '@/shell/recovery/pendingScreen'
import { textFilter, useFilters, useSearchWords } from './useFilters'

it('follows a link from one person to all, and keeps what is typed while a slow line leads there', async () => {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/users', name: 'users', component: {} }],
  })
  await router.push('/users?search=igor')
  let arrive = () => {}
  router.beforeEach(setPendingScreen)
  router.beforeEach(() => new Promise<void>(resolve => (arrive = resolve)))
  router.afterEach(() => setPendingScreen(null))
  const Screen = defineComponent({
    setup() {
      const { filters } = useFilters(v.object({ search: textFilter }))
      return { filters, words: useSearchWords(filters) }
    },
    render: () => null,
  })
  const screen = mount(Screen, { global: { plugins: [router] } }).vm
  const type = (words: string) => (screen.filters.search = screen.words = words)

  void router.push('/users')
  await flushPromises()
  expect([screen.words, screen.filters.search]).toEqual(['', ''])
  type('anna')
  arrive()
  await flushPromises()
  type('anna s')
  for (const address of ['/users?search=anna', '/users?search=anna+s']) {
    arrive()
    await flushPromises()
    expect([router.currentRoute.value.fullPath, screen.words]).toEqual([address, 'anna s'])
  }
})

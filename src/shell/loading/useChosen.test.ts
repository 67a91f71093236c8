import { createApp } from 'vue'
import { createWebHistory, createRouter } from 'vue-router'
import { expect, it, vi } from 'vitest'
import { useChosen } from './useChosen'

const entries = [{ id: 'tow' }, { id: 'fuel' }]

it.each([
  ['back to the list that they have opened it from', ['/', '/requests', '/requests?request=fuel']],
  ['to the list, for those who have come from elsewhere', ['/', '/requests?request=fuel']],
  [
    'nothing else that the address says',
    ['/', '/requests?page=2', '/requests?page=2&request=fuel'],
    '/requests?page=2',
  ],
])('opens what the address names, and closes %s', async (_, way, left = '/requests') => {
  const path = '/:all(.*)'
  const router = createRouter({ history: createWebHistory(), routes: [{ path, component: {} }] })
  for (const place of way) await router.push(place)

  let list!: ReturnType<typeof useChosen<{ id: string }>>
  const find = (id: unknown) => entries.find(entry => entry.id === id)
  createApp({ setup: () => void (list = useChosen('request', find)), render: () => null })
    .use(router)
    .mount(document.createElement('div'))
  expect(list.chosen.value).toEqual({ id: 'fuel' })

  list.close()
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe(left))
  expect(list.chosen.value).toBeUndefined()
  router.back()
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/'))
})

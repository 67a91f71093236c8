import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import type { NearbyRequest } from '../nearby/useNearbyRequests'
import RequestAnnouncement from './RequestAnnouncement.vue'
import './RequestNotification.vue' // before the time of the first test begins
import { useRequestNotificationQueue } from './useRequestNotificationQueue'

const service = vi.hoisted(() => ({ createResponse: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: service }))

const { activeNotification, addNotification, removeNotification } = useRequestNotificationQueue()
const announce = (id: string) =>
  addNotification({ id, problem_type: 'tire', distanceKm: 1.9 } as NearbyRequest)
async function add(id: string) {
  announce(id)
  await vi.dynamicImportSettled()
}
const shown = () => activeNotification.value?.id
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const press = (name: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name)!.click()

let screen: ReturnType<typeof mount>
beforeEach(() => {
  vi.useFakeTimers()
  screen = mount(RequestAnnouncement, { global: { stubs: { RouterLink: true } } })
})
afterEach(() => {
  screen.unmount()
  vi.useRealTimers()
})

it('shows one after the other, each for half a minute and only once', async () => {
  for (const id of ['first', 'second', 'first']) await add(id)
  await pass(29)
  expect(shown()).toBe('first')
  await pass(1)
  expect(shown()).toBe('second')
  await pass(29)
  expect(shown()).toBe('second')
  await pass(1)
  expect(shown()).toBeUndefined()
  await add('second')
  expect(shown()).toBeUndefined()

  for (let i = 0; i < 499; i++) announce(String(i))
  while (shown()) removeNotification()
  await add('first')
  expect(shown()).toBe('first')
})

it('lets time stand still while the answer is on its way, and goes on after a refusal', async () => {
  await add('first')
  await pass(20)
  let refuse = () => {}
  service.createResponse.mockReturnValueOnce(
    new Promise(resolve => (refuse = () => resolve({ success: false }))),
  )
  press('Принять')
  await pass(60)
  expect(shown()).toBe('first')
  refuse()
  await pass(9)
  expect(shown()).toBe('first')

  // The toast has gone, and doesn't come again so soon.
  service.createResponse.mockResolvedValueOnce({ success: false })
  press('Принять')
  await pass(0)
  expect(document.querySelector('[role=alert]')?.textContent).toBe('Не удалось отправить отклик')

  service.createResponse.mockResolvedValueOnce({ success: true })
  press('Принять')
  await nextTick()
  await pass(0)
  expect(shown()).toBeUndefined()
  expect(service.createResponse.mock.calls).toEqual(
    Array(3).fill(['first', { message: 'Я рядом, могу помочь!' }]),
  )
})

import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import type { NearbyRequest } from '../nearby/useNearbyRequests'
import RequestAnnouncement from './RequestAnnouncement.vue'
import './RequestNotification.vue' // before the time of the first test begins
import { useRequestNotificationQueue } from './useRequestNotificationQueue'

const service = vi.hoisted(() => ({
  createResponse: vi.fn(),
  getHelpRequest: vi.fn(),
  getMyResponses: vi.fn(),
}))
vi.mock('@/server/api/apiService', () => ({ apiService: service }))

const { activeNotification, addNotification, removeNotification } = useRequestNotificationQueue()
const announce = (id: string) =>
  addNotification({ id, problem_type: 'tire', distanceKm: 1.9 } as NearbyRequest)
async function add(id: string) {
  announce(id)
  await vi.dynamicImportSettled()
}
const REQUEST = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0001'
function stands(status: string, ...offers: string[]) {
  const own = offers.map(status => ({ id: REQUEST, help_request_id: REQUEST, helper_id: REQUEST, status }))
  service.getHelpRequest.mockResolvedValue({ success: true, data: { id: REQUEST, status } })
  service.getMyResponses.mockResolvedValue({ success: true, data: own })
}
const shown = () => activeNotification.value?.id
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const press = (name: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name)!.click()

let screen: ReturnType<typeof mount>
beforeEach(() => {
  vi.useFakeTimers()
  useToast().clearAll()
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
  stands('active')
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

it.each([
  [
    'somebody else was chosen in that moment',
    ['accepted', 'rejected'],
    'Заявка уже не активна. Отклики закрыты.',
  ],
  ['an earlier offer has arrived', ['active', 'pending'], 'Ожидайте ответа от автора заявки'],
] as const)('tells the truth about a press that is refused because %s', async (_, [status, offer], words) => {
  stands(status, offer)
  service.createResponse.mockRejectedValueOnce({ response: { status: 409 } })
  await add(REQUEST)
  await add('next')
  await pass(1)
  press('Принять')
  await vi.waitFor(() => expect(shown()).toBe('next'))
  expect(useToast().toasts.value.at(-1)?.message).toBe(words)
})

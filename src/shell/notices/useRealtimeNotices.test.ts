import { createPinia, setActivePinia } from 'pinia'
import { createApp } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { endEveryRun } from '@/lib/useLatest'
import { featureHooks } from '@/server/featureHooks'
import { stubSocketServer, type SocketServerStub } from '@/server/live/testLine'
import { wsService } from '@/server/live/wsService'
import { soundService } from '@/server/sounds/soundService'
import { lazyFeatures } from '../root/lazyFeatures'
import { isNavigating } from '../root/presence'
import { useToast } from '../toasts/useToast'
import { closeResponseNotices, openNewResponseDialog, responseDialogs } from './responseNotices'
import { useRealtimeNotices } from './useRealtimeNotices'

const auth = {
  user: { id: 'anna', is_available_to_help: false, notify_new_requests: true, notify_messages: true },
  onAuthSessionInvalidated: vi.fn((_observer: () => void) => () => {}),
}
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => auth }))
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('./checkChatMuted', () => ({ checkChatMuted: async (id: string) => id === 'muted' }))
vi.mock('@/server/sounds/soundService', () => ({
  soundService: { play: vi.fn(), playMessage: vi.fn(), leaveToEvent: vi.fn() },
}))

const component = { template: '' }
const paths = {
  support: '/support',
  chat: '/chat/:requestId',
  responses: '/responses/:requestId',
  'my-requests': '/my-requests',
}
const routes = [
  ...Object.entries(paths).map(([name, path]) => ({ name, path, component })),
  { name: 'admin', path: '/admin', component, meta: { requiresAdmin: true } },
]

let server: SocketServerStub
let router: ReturnType<typeof createRouter>
const showNotification = vi.fn()

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  Object.assign(auth.user, { is_available_to_help: false, notify_new_requests: true, notify_messages: true })
  const push = await featureHooks.pushClient()
  vi.spyOn(featureHooks, 'pushClient').mockResolvedValue({ ...push, showNotification })

  server = stubSocketServer()
  router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/support')
  const pinia = createPinia()
  setActivePinia(pinia)
  const app = createApp({ setup: useRealtimeNotices, render: () => null })
    .use(pinia)
    .use(router)
  app.mount(document.createElement('div'))
  wsService.connect('Anna')
  await vi.advanceTimersByTimeAsync(100)
  server.accept()

  return () => {
    app.unmount()
    wsService.disconnect()
    closeResponseNotices()
    vi.useRealTimers()
  }
})

async function tell(event: string, payload?: object) {
  server.tell(event, payload)
  await vi.advanceTimersByTimeAsync(0)
}

const igor = { helper: { full_name: 'Игорь' } }

it.each([
  [
    'helper:en_route',
    { eta_minutes: 7, distance_km: 2.345 },
    'Будет примерно через 7 мин (2.3 км)',
    '/my-requests',
  ],
  [
    'helper:arriving',
    { eta_minutes: '3', distance_km: '1.25' },
    'Осталось около 3 мин (1.3 км)',
    '/my-requests',
  ],
  ['helper:en_route', { request_id: 'r1', eta_minutes: null }, 'Уже в пути!', '/chat/r1'],
  ['new_response', { response: igor, helperName: 'Пётр' }, 'Игорь готов помочь вам!', '/my-requests'],
  ['response:new', undefined, 'Кто-то готов помочь вам!', '/my-requests'],
  [
    'request_accepted',
    { response: igor, chat: { help_request_id: 7 } },
    'Игорь теперь ваш помощник',
    '/chat/7',
  ],
  ['response_accepted', { helpRequest: { id: '../x' } }, 'Водитель выбрал вас! Перейдите в чат.', undefined],
  ['request:shared', { description: 'Прокол' }, 'Заявка: Прокол', '/messages'],
])('%s %o: "%s"', async (event, payload, body, url) => {
  vi.spyOn(console, 'warn').mockReturnValue() // a refused address
  await tell(event, payload)
  expect(showNotification.mock.calls).toEqual([[expect.any(String), { body, url }]])
  expect(soundService.play).toHaveBeenCalledOnce()
})

it('tells once what the service tells under two names, and again what happens again', async () => {
  const drive = { request_id: 'r1', eta_minutes: 7, distance_km: 2 }
  await tell('helper:en_route', drive)
  await tell('helper:enRoute', { ...drive, timestamp: 1 })
  expect(showNotification).toHaveBeenCalledOnce()
  expect(soundService.play).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(1001)
  await tell('helper:en_route', drive)
  expect(showNotification).toHaveBeenCalledTimes(2)
})

it('speaks the language of the interface', async () => {
  interfaceLocale.value = 'en'
  await tell('helper:en_route', { eta_minutes: 7, distance_km: 2 })
  interfaceLocale.value = 'ru'
  const [[title, { body }]] = showNotification.mock.calls as [[string, { body: string }]]
  expect([title, body]).toEqual(['🚗 Your helper has set off!', 'There in about 7 min (2.0 km)'])
})

it.each([
  ['/support', true],
  ['/responses/r1', false],
  ['/responses/r2', true],
  ['/my-requests', false],
  ['/my-requests?request=r1', false],
  ['/my-requests?request=r2', true],
])('on %s a new response comes as a dialog, too: %s', async (path, isOpen) => {
  await router.push(path)
  await tell('new_response', { response: igor, helpRequest: { id: 'r1' } })
  expect(responseDialogs.newResponse.isOpen).toBe(isOpen)

  await router.push('/chat/r3')
  responseDialogs.newResponse.isOpen = true
  await router.push(path)
  expect(responseDialogs.newResponse.isOpen, 'for whoever comes there with it').toBe(isOpen)
})

it.each([
  ['is ready to help', 1, true, async () => true],
  ['isn’t ready', 0, false, async () => true],
  ['waits for help, or drives to somebody', 0, true, async () => false],
  ['may do so, which nobody can tell', 1, true, () => Promise.reject(new Error('No answer'))],
])('whoever %s hears of %s request nearby', async (_, times, isReady, checkFreeToHelp) => {
  vi.spyOn(lazyFeatures, 'freeToHelp').mockResolvedValue({ checkFreeToHelp } as never)
  auth.user.is_available_to_help = isReady
  await tell('helpRequest:new', { description: 'Сел аккумулятор' })
  expect(showNotification).toHaveBeenCalledTimes(times)
  expect(soundService.play).toHaveBeenCalledTimes(times)
})

it('says nothing of what the person has switched off', async () => {
  vi.spyOn(lazyFeatures, 'freeToHelp').mockResolvedValue({ checkFreeToHelp: async () => true } as never)
  Object.assign(auth.user, { is_available_to_help: true, notify_new_requests: false, notify_messages: false })
  await tell('helpRequest:new', { description: 'Сел аккумулятор' })
  await tell('chat:newMessage', { senderId: 'igor', chatId: 'c1' })
  expect(showNotification).not.toHaveBeenCalled()
  expect(soundService.play).not.toHaveBeenCalled()
  expect(soundService.playMessage).not.toHaveBeenCalled()
})

it.each([
  ['/support', true],
  ['/chat/r2', true],
  ['/chat/r1', false],
  ['/responses/r1', false],
])('on %s whoever has found a helper reads it in a dialog: %s', async (path, isOpen) => {
  await router.push(path)
  openNewResponseDialog({ requestId: 'r1' })
  await tell('helpRequest:accepted', { helpRequestId: 'r1' })
  expect(responseDialogs.acceptance.isOpen).toBe(isOpen)
  expect(responseDialogs.newResponse.isOpen, 'other offers are out of date').toBe(false)
  await tell('response_accepted', { helpRequest: { id: 'r1' } })
  expect(responseDialogs.acceptance.isOpen, 'and the helper anywhere').toBe(true)
})

it('closes what is settled, and everything when somebody else signs in', async () => {
  await tell('new_response', { response: igor, helpRequest: { id: 'r1' } })
  await tell('request_accepted', { helpRequest: { id: 'r2' } })
  expect(responseDialogs.newResponse.isOpen).toBe(true)
  await tell('helpRequest:accepted', { helpRequestId: 'r1' })
  expect(responseDialogs.newResponse.isOpen).toBe(false)
  expect(responseDialogs.acceptance).toMatchObject({ isOpen: true, told: { requestId: 'r1' } })

  const [changeSignIn] = auth.onAuthSessionInvalidated.mock.lastCall!
  changeSignIn()
  expect(responseDialogs.acceptance.isOpen).toBe(false)
})

it('says once, and only to those who wait or drive, that somebody else has ended a request', async () => {
  const { toasts } = useToast()
  const cancel = (id: string) => tell('helpRequest:cancelled', { helpRequestId: id })
  const notify = (id: string, data: unknown = { help_request_id: id }) =>
    tell('notification', {
      type: 'help_request_cancelled',
      body: `Завелась сама: ${id}`,
      sender: { full_name: 'Анна Соколова' },
      data,
    })
  await notify('r0') // their offer was still open
  await tell('request_accepted', { helpRequest: { id: 'r1' } })
  await cancel('r1')
  await cancel('r2')
  expect(responseDialogs.acceptance.isOpen).toBe(false)
  expect(toasts.value).toEqual([])
  await notify('r1')
  await notify('r1')
  await notify('r2')
  await notify('r3', '{"help_request_id":"r3"}')
  await cancel('r3')
  expect(toasts.value).toMatchObject(
    ['r1', 'r2', 'r3'].map(id => ({
      title: 'Заявка отменена: Анна Соколова',
      message: `Завелась сама: ${id}`,
    })),
  )
})

it('leads to the chat once the helper has arrived, unless somebody else has signed in', async () => {
  const arrive = async (request_id: string) => {
    await tell('helper:arrived', { request_id })
    await vi.advanceTimersByTimeAsync(1400)
    expect(router.currentRoute.value.path).not.toBe(`/chat/${request_id}`)
  }
  await tell('request_accepted', { helpRequest: { id: 'r1' } })
  await arrive('r1')
  await vi.advanceTimersByTimeAsync(100)
  expect(router.currentRoute.value.path).toBe('/chat/r1')
  expect(responseDialogs.acceptance.isOpen).toBe(false)

  await router.push({ name: 'admin' })
  await arrive('r3')
  await vi.advanceTimersByTimeAsync(100)
  expect(router.currentRoute.value.name, 'where a secret may be shown only once').toBe('admin')
  await router.push('/chat/r1')
  await tell('helper:arrived', { request_id: 'r1' })
  await router.push('/my-requests')
  await vi.advanceTimersByTimeAsync(1500)
  expect(router.currentRoute.value.path, 'of whoever was there and has left').toBe('/my-requests')
  isNavigating.value = true
  await arrive('r2')
  await vi.advanceTimersByTimeAsync(100)
  isNavigating.value = false
  expect(router.currentRoute.value.path, 'of whoever drives again by then').toBe('/my-requests')
  await router.push('/chat/r1')

  await arrive('r2')
  endEveryRun()
  await vi.advanceTimersByTimeAsync(100)
  expect(router.currentRoute.value.path).toBe('/chat/r1')
})

it.each([
  ['of somebody else', { message: { sender_id: 'igor' } }, 1],
  ['of the person, from another device', { message: { sender: { id: 'anna' } } }, 0],
  ['of the system', { message: { sender_id: 'igor', message_type: 'system' } }, 0],
  ['of the chat before their eyes', { senderId: 'igor', message: { help_request_id: 'r1' } }, 0],
  ['of a muted chat', { senderId: 'igor', chatId: 'muted' }, 0],
])('plays a sound for a message %s: %o', async (_, message, times) => {
  await router.push('/chat/r1')
  document.body.innerHTML = `<main
    data-chat-notification-surface="chat" data-chat-notification-id="r1" data-chat-notification-active="true">`
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 390, 800))
  await tell('chat:newMessage', message)
  expect(soundService.playMessage).toHaveBeenCalledTimes(times)
  expect(showNotification).not.toHaveBeenCalled()
})

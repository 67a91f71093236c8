import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, reactive, type EffectScope } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { endEveryRun } from '@/lib/useLatest'
import { consumeShareDraft } from './shareDraft'
import { receiveSharedText } from './sharedText'
import { useShareIntake } from './useShareIntake'
import { useSharePicker } from './useSharePicker'

const api = vi.hoisted(() => ({ getForwardTargets: vi.fn(), createChat: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const fetchFriends = vi.hoisted(() => vi.fn())
vi.mock('../root/lazyFeatures', () => ({ lazyFeatures: { friends: async () => ({ fetchFriends }) } }))

const session = { generation: 1 }
const auth = reactive({
  isAuthenticated: true,
  user: null as { id: string } | null,
  captureAuthSession: () => ({ ...session }),
})
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => auth }))

const toast = vi.hoisted(() => ({ info: vi.fn(), error: vi.fn() }))
vi.mock('../toasts/useToast', () => ({ useToast: () => toast }))

let router: Router
vi.mock('vue-router', async original => ({ ...(await original<object>()), useRouter: () => router }))

const chats = [{ kind: 'city', chatId: 'kgd', title: 'Калининград' }]
const friends = [{ id: 'olga', full_name: 'Ольга' }]
const refusal = (error?: string) =>
  Object.assign(new Error('Network Error'), { response: { data: { error } } })

let scope: EffectScope
let picker: ReturnType<typeof useSharePicker>

beforeEach(() => {
  Object.assign(session, { generation: 1 })
  Object.assign(auth, { isAuthenticated: true, user: { id: 'anna' } })
  api.getForwardTargets.mockResolvedValue({ data: { targets: chats } })
  fetchFriends.mockResolvedValue(friends)
  const component = { template: '' }
  const routes = ['/', '/direct-chat/:id', '/city-chats'].map(path => ({ path, component }))
  router = createRouter({ history: createMemoryHistory(), routes })
  scope = effectScope()
  scope.run(() => {
    const { shared, settle } = useShareIntake()
    picker = useSharePicker(() => shared.value, settle)
  })
})
afterEach(() => scope.stop())

async function share(text = 'текст') {
  receiveSharedText(text)
  await flushPromises()
}
const offered = () => picker.offered.value?.text
const keys = () => picker.targets.value.map(({ key }) => key)
const target = (key: string) => picker.targets.value.find(target => target.key === key)!

it('creates the chat with a friend and leaves the text there', async () => {
  await share()
  api.createChat.mockResolvedValue({ data: { id: 1 }, chatId: 'c/1' })
  await picker.select(target('friend:olga'))
  await flushPromises()
  expect(api.createChat).toHaveBeenCalledExactlyOnceWith({ participantId: 'olga' })
  expect(router.currentRoute.value.fullPath).toBe('/direct-chat/c%2F1')
  expect([offered(), consumeShareDraft('direct', 'c/1')]).toEqual([undefined, 'текст'])
})

it('shows what could be loaded, and loads the rest again', async () => {
  fetchFriends.mockRejectedValue(refusal())
  await share()
  expect([keys(), picker.loadError.value]).toEqual([['city:kgd'], expect.stringMatching(/^Часть чатов/)])
  api.getForwardTargets.mockRejectedValue(refusal())
  await picker.load()
  expect([keys(), picker.loadError.value]).toEqual([[], expect.stringMatching(/^Не удалось загрузить чаты/)])
  fetchFriends.mockResolvedValue(friends)
  api.getForwardTargets.mockResolvedValue(chats)
  await picker.load()
  expect([keys(), picker.loadError.value, picker.isLoading.value]).toEqual([
    ['city:kgd', 'friend:olga'],
    '',
    false,
  ])
})

it.each([
  ['the words of the service', refusal('Вас заблокировали'), 'Вас заблокировали'],
  ['words of its own', refusal(), 'Не удалось открыть выбранный чат'],
  ['the words of a refusal', { success: false, message: 'Вас заблокировали' }, 'Вас заблокировали'],
])('stays open after a failure, with %s', async (_, failure, words) => {
  await share()
  api.createChat.mockImplementation(async () => {
    if (failure instanceof Error) throw failure
    return failure
  })
  await picker.select(target('friend:olga'))
  expect([offered(), picker.actionError.value, picker.selected.value]).toEqual(['текст', words, null])
})

it('takes in what arrives during a delivery when that has ended', async () => {
  await share()
  api.createChat.mockReturnValue(new Promise(resolve => setTimeout(resolve, 20, { chatId: 'c1' })))
  const delivery = picker.select(target('friend:olga'))
  await share('второй')
  expect(offered()).toBe('текст')
  await delivery
  expect([offered(), consumeShareDraft('direct', 'c1')]).toEqual(['второй', 'текст'])
})

it('waits for a sign-in, and ends with it', async () => {
  Object.assign(auth, { isAuthenticated: false, user: null })
  await share()
  expect(toast.info).toHaveBeenCalledExactlyOnceWith('Войдите, чтобы отправить присланное в чат Kivrel.')
  expect(offered()).toBeUndefined()

  // At a cold start the token is there before the person is known.
  auth.isAuthenticated = true
  await flushPromises()
  auth.user = { id: 'anna' }
  await flushPromises()
  expect([offered(), keys()]).toEqual(['текст', ['city:kgd', 'friend:olga']])

  auth.user = { id: 'boris' }
  await flushPromises()
  expect(offered()).toBeUndefined()
})

it('shows nobody what somebody else was about to send', async () => {
  await share()
  api.createChat.mockReturnValue(new Promise(() => {}))
  void picker.select(target('friend:olga'))
  session.generation++
  endEveryRun()
  auth.user = { id: 'boris' }
  expect(offered()).toBeUndefined()
})

it('gives a text to no chat of the next sign-in', async () => {
  await share()
  await picker.select(target('city:kgd'))
  await flushPromises()
  expect(router.currentRoute.value.fullPath).toBe('/city-chats?chat=kgd')
  session.generation++
  expect(consumeShareDraft('city', 'kgd')).toBe('')
})

it('says so when the chat can’t be opened', async () => {
  await share()
  router.beforeEach(() => false)
  await picker.select(target('city:kgd'))
  await flushPromises()
  expect(toast.error).toHaveBeenCalledExactlyOnceWith('Не удалось открыть выбранный чат')
})

import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, shallowRef, type EffectScope } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { useForwarding } from './useForwarding'

const api = vi.hoisted(() => ({ getForwardTargets: vi.fn(), createChat: vi.fn(), forwardMessageV1: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const fetchFriends = vi.hoisted(() => vi.fn())
vi.mock('@/shell/root/lazyFeatures', () => ({ lazyFeatures: { friends: async () => ({ fetchFriends }) } }))

const message = shallowRef<ChatMessage | null>(null)
let scope: EffectScope
let forwarding: ReturnType<typeof useForwarding>

beforeEach(async () => {
  for (const call of Object.values(api)) call.mockReset()
  useToast().clearAll()
  const chats = [
    { kind: 'direct', chatId: 'here', participantId: 'igor' },
    { kind: 'city', chatId: 'kgd' },
  ]
  api.getForwardTargets.mockResolvedValue({ data: { targets: chats } })
  fetchFriends.mockResolvedValue([{ id: 'igor' }, { id: 'olga' }, { id: 'pavel' }])
  api.createChat.mockResolvedValue({ chatId: 'new' })
  message.value = { id: 'm1' }
  scope = effectScope()
  const close = () => (message.value = null)
  const here = { kind: 'direct', id: 'here', partner: { id: 'pavel' } } as const
  forwarding = scope.run(() => useForwarding(here, () => message.value, close))!
  await flushPromises()
})
afterEach(() => scope.stop())

const keys = () => forwarding.targets.value.map(({ key }) => key)
const press = (key: string) => forwarding.send(forwarding.targets.value.find(target => target.key === key)!)
const operations = () => api.forwardMessageV1.mock.calls.map(([{ operationId }]) => operationId)
const reply = (created: boolean) => ({ success: true, data: { message: {}, created } })

it('offers every other chat, and the friends without one', async () => {
  expect(keys()).toEqual(['city:kgd', 'friend:olga'])
  api.getForwardTargets.mockResolvedValue({ success: false })
  await forwarding.load()
  expect([keys(), forwarding.loadError.value]).toEqual([[], expect.stringMatching(/^Не удалось загрузить/)])
})

it('repeats the same operation for the same chat, and creates that only once', async () => {
  api.forwardMessageV1.mockRejectedValue(new Error('Network Error'))
  await press('friend:olga')
  expect(forwarding.error.value).toBe(
    'Не удалось переслать сообщение. Нажмите на тот же чат, чтобы безопасно повторить операцию',
  )
  await press('friend:olga')
  await press('city:kgd')
  const [first, second, third] = operations()
  expect(second).toBe(first)
  expect(third).not.toBe(first)
  expect(api.createChat).toHaveBeenCalledExactlyOnceWith({ participantId: 'olga' })
  expect(api.forwardMessageV1).toHaveBeenCalledWith({
    sourceKind: 'direct',
    sourceChatId: 'here',
    messageId: 'm1',
    targetKind: 'direct',
    targetChatId: 'new',
    operationId: first,
  })
})

it.each([
  [true, 'Сообщение переслано'],
  [false, 'Сообщение уже было переслано'],
])('closes when the service has it (new: %s)', async (created, said) => {
  api.forwardMessageV1.mockResolvedValue(reply(created))
  await press('city:kgd')
  expect([message.value, useToast().toasts.value.map(({ message }) => message)]).toEqual([null, [said]])
})

it.each([{ data: { message: {} } }, { success: true, data: {} }])(
  'stays open while the service has not confirmed it: %j',
  async unclear => {
    api.forwardMessageV1.mockResolvedValue(unclear)
    await press('city:kgd')
    expect([message.value, forwarding.error.value]).toEqual([
      { id: 'm1' },
      expect.stringMatching(/^Сервер не подтвердил пересылку/),
    ])
  },
)

it('begins anew once the service knows the operation as another one', async () => {
  const code = 'FORWARD_OPERATION_CONFLICT'
  api.forwardMessageV1.mockRejectedValueOnce(createHttpError(409, { code })).mockResolvedValue(reply(true))
  await press('city:kgd')
  expect(forwarding.error.value).toBe('Параметры повторной пересылки изменились. Выберите чат ещё раз')
  await press('city:kgd')
  expect(new Set(operations()).size).toBe(2)
})

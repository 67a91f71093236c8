import 'fake-indexeddb/auto'
import { createApp, ref, shallowRef } from 'vue'
import { routerKey } from 'vue-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { getChatById } from '@/server/device/chatCache'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import type { ChatAddress } from './chatRecord'
import { provideChatOfTwo, type ChatOfTwo } from './provideChatOfTwo'

vi.mock('../request/provideChatRequest', () => ({
  provideChatRequest() {
    const request = shallowRef(null)
    const learn = (told: never) => (request.value = told ?? request.value)
    return { request, learn, isCertain: ref(false), blocked: ref(null) }
  },
}))
vi.mock('./usePartnerFriendship', () => ({ usePartnerFriendship: () => ({}) }))
vi.mock('./usePartnerPresence', () => ({
  usePartnerPresence: () => ({ visit: ref(), isShut: ref(false) }),
}))

const [ME, IGOR, REQUEST, OTHER] = [1, 2, 3, 4].map(n => `00000000-0000-4000-8000-00000000000${n}`) as [
  string,
  string,
  string,
  string,
]
const participants = [
  { id: ME, full_name: 'Анна' },
  { id: IGOR, full_name: 'Игорь' },
]
const ofRequest = { id: 'chat-1', participants, helpRequest: { id: REQUEST }, isMuted: true, messages: [] }
const direct = { id: 'chat-2', participants, messages: [] }
const marks = { pinned_by: JSON.stringify([ME]), muted_by: [IGOR] }

const replace = vi.fn()
async function open(address: ChatAddress) {
  let chat!: ChatOfTwo
  const setup = () => {
    chat = provideChatOfTwo(ME, address)
    return () => null
  }
  createApp({ setup })
    .provide(routerKey, { replace, currentRoute: { value: { query: { draft: 'Еду' } } } } as never)
    .mount(document.createElement('div'))
  await chat.open()
  return chat
}
const refuse = (status: number, words = '') =>
  Promise.reject(createHttpError(status, { success: false, message: words }))

beforeEach(() => {
  replace.mockReset()
  vi.spyOn(apiService, 'getChatByRequest').mockImplementation(id =>
    id === REQUEST ? Promise.resolve({ success: true, data: ofRequest }) : refuse(404),
  )
  vi.spyOn(apiService, 'getDirectChat').mockImplementation(id => {
    const chat = [ofRequest, direct].find(known => known.id === id)
    return chat ? Promise.resolve({ success: true, chat, otherUser: participants[1] }) : refuse(404)
  })
  const listed = [{ id: 'chat-3' }, { ...direct, ...marks }]
  vi.spyOn(apiService, 'getDirectChats').mockResolvedValue({ success: true, data: listed })
})

it.each<[string, ChatAddress, object]>([
  ['its request', { requestId: REQUEST }, { id: 'chat-1', request: REQUEST, isMuted: true, isPinned: false }],
  ['itself', { chatId: 'chat-2' }, { id: 'chat-2', request: undefined, isMuted: false, isPinned: true }],
  ['itself, though it has a request', { chatId: 'chat-1' }, { id: 'chat-1', request: REQUEST }],
])('finds a chat by the address of %s', async (_, address, expected) => {
  const { conversation, partner, request, isMuted, isPinned, state } = await open(address)
  await vi.waitFor(() => {
    const [muted, pinned] = [isMuted.value, isPinned.value]
    const found = { id: conversation.value!.id, request: request.value?.id, isMuted: muted, isPinned: pinned }
    expect(found).toMatchObject(expected)
  })
  expect([partner.value!.full_name, state.value]).toEqual(['Игорь', 'ready'])
})

const [anna, igor] = participants
it.each([
  ['their helper', { user_id: ME, user: anna, helper: igor }],
  ['whom they help', { user_id: IGOR, user: igor, helper: anna }],
])('has people talk with %s where the chat of a request leaves out who is in it', async (_, people) => {
  const chat = { id: 'chat-5', helpRequest: { id: REQUEST, ...people }, messages: [] }
  vi.mocked(apiService.getChatByRequest).mockResolvedValue(chat)
  expect((await open({ requestId: REQUEST })).partner.value).toMatchObject(igor!)
})

it('goes on to the right address of a chat that was taken for a request', async () => {
  const { conversation } = await open({ requestId: 'chat-2' })
  expect(conversation.value).toBeNull()
  const address = { name: 'direct-chat', params: { chatId: 'chat-2' }, query: { draft: 'Еду' } }
  expect(replace).toHaveBeenCalledWith(address)
})

it.each<[string, ChatAddress]>([
  ['its request', { requestId: REQUEST }],
  ['itself', { chatId: 'chat-2' }],
])('opens a chat by the address of %s without a connection, once it was open', async (_, address) => {
  const { id } = (await open(address)).conversation.value!
  await vi.waitFor(async () => expect(await getChatById(id)).toBeDefined())
  vi.mocked(apiService.getChatByRequest).mockRejectedValue(new Error('Network Error'))
  vi.mocked(apiService.getDirectChat).mockRejectedValue(new Error('Network Error'))
  const { conversation, partner, state } = await open(address)
  expect([conversation.value!.id, partner.value!.full_name, state.value]).toEqual([id, 'Игорь', 'ready'])
})

it('leads to the list when there is no such chat, and says what it waits for before a helper is chosen', async () => {
  await open({ requestId: OTHER })
  expect(replace).toHaveBeenCalledExactlyOnceWith('/my-chats')

  const words = 'Private chat requires an accepted helper'
  vi.mocked(apiService.getChatByRequest).mockImplementation(() => refuse(400, words))
  const { conversation, state, errorText } = await open({ requestId: OTHER })
  expect([conversation.value, state.value]).toEqual([null, 'error'])
  expect(errorText.value).toContain('не назначен помощник')
})

import { effectScope, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { LocationFix } from '@/location/locationFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import type { ChatMessage } from '@/server/device/chatMessages'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat } from '../conversation/chat'
import { conversationOfAnna, message } from '../conversation/testChat'
import { createPlaceSharing } from './createPlaceSharing'

const fix = { lat: 54.71, lon: 20.51, accuracy: 12.6, confidence: 90, source: 'browser' } as LocationFix
const question = message('Где вы?', 1)

let listed: ChatMessage[]
let draft: { replyTo: ChatMessage | null }
let sent: Record<string, unknown>[]
let screen: EffectScope
const blocked = ref<{ title: string; text: string } | null>(null)

function openChat() {
  const messages = {
    put: (message: ChatMessage) => void listed.push(message),
    find: (id: unknown) => listed.find(({ client_msg_id }) => client_msg_id === id),
  }
  const chat = {
    conversation: { ...conversationOfAnna(), blocked },
    composer: { draft },
    messages,
    view: { scrollToLatest() {} },
  }
  screen = effectScope()
  return screen.run(() => createPlaceSharing(chat as unknown as Chat))!
}
const said = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => {
  ;[listed, sent, draft] = [[], [], { replyTo: question }]
  blocked.value = null
  useToast().clearAll()
  vi.spyOn(smartGeolocation, 'getLocation').mockResolvedValue(fix)
  vi.spyOn(apiService, 'sendMessage').mockImplementation(async (_path, _id, body) => {
    sent.push(body as Record<string, unknown>)
    return { success: true, data: { id: 'm1', ...body } }
  })
})
afterEach(() => screen.stop())

it('tells once where the device is, however often it is asked meanwhile, and answers with it', async () => {
  const place = openChat()
  await Promise.all([place.share(), place.share()])
  expect(sent).toEqual([
    expect.objectContaining({
      content: '📍 Моя геолокация (±13м)',
      message_type: 'location',
      latitude: 54.71,
      longitude: 20.51,
      accuracy: 12.6,
      reply_to_id: question.id,
    }),
  ])
  expect([listed.length, draft.replyTo, said()]).toEqual([1, null, []])
})

it.each([
  ['knows nothing', null],
  ['only guesses', { ...fix, confidence: 5 }],
  ['may be deceived', { ...fix, isSpoofed: true }],
])('tells nothing when the device %s', async (_, found) => {
  vi.mocked(smartGeolocation.getLocation).mockResolvedValue(found)
  await openChat().share()
  expect([sent, said()]).toEqual([[], ['Не удалось поделиться геолокацией']])
})

it('counts a place as sent when only the reply was lost', async () => {
  vi.mocked(apiService.sendMessage).mockImplementation(async (_path, _id, body) => {
    listed.push(body as ChatMessage) // as the live room has told it
    throw new Error('Network Error')
  })
  await openChat().share()
  expect([said(), draft.replyTo]).toEqual([[], null])
})

it('can be stopped only as long as nothing is on its way', async () => {
  const place = openChat()
  const steps = [place.step.value]
  vi.mocked(smartGeolocation.getLocation).mockImplementation(async () => {
    steps.push(place.step.value)
    return fix
  })
  vi.mocked(apiService.sendMessage).mockImplementation(async (_path, _id, body) => {
    steps.push(place.step.value)
    return { success: true, data: { id: 'm1', ...body } }
  })
  await place.share()
  expect([...steps, place.step.value]).toEqual([null, 'searching', 'sending', null])
})

it.each([
  ['left', () => screen.stop()],
  ['closed', () => (blocked.value = { title: 'Чат закрыт', text: '' })],
])('says nothing more when the chat has been %s', async (_, end) => {
  vi.mocked(smartGeolocation.getLocation).mockImplementation(async () => {
    end()
    return fix
  })
  await openChat().share()
  expect([sent, said()]).toEqual([[], []])
})

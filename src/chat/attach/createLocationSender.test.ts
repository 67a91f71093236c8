import { effectScope, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { locationAccess } from '@/location/locationAccess'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import type { ChatMessage } from '@/server/device/chatMessages'
import { useToast } from '@/shell/toasts/useToast'
import type { Chat } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { createMessages } from '../conversation/createMessages'
import { conversationOfAnna, message } from '../conversation/testChat'
import { createLocationSender } from './createLocationSender'

type Position = Awaited<ReturnType<typeof smartGeolocation.getCurrentPosition>>
const fix = { lat: 54.71, lon: 20.51, accuracy: 12.6, confidence: 90, source: 'browser' } as Position
const kept = (minutes: number) => ({ ...fix, source: 'cached', timestamp: Date.now() - minutes * 60_000 })
const question = message('Где вы?', 1)

let messages: Chat['messages']
let draft: { replyTo: ChatMessage | null }
let chats = 0
let sent: Record<string, unknown>[]
let screen: EffectScope
const blocked = ref<{ title: string; text: string } | null>(null)

function openChat(place: Partial<Conversation['traits']['place']> = {}) {
  const { traits, ...anna } = conversationOfAnna(`place ${++chats}`)
  const conversation = { ...anna, blocked, traits: { ...traits, place: { ...traits.place, ...place } } }
  messages = createMessages(conversation)
  const chat = {
    conversation,
    composer: { draft },
    messages,
    view: { scrollToLatest() {} },
  }
  screen = effectScope()
  return screen.run(() => createLocationSender(chat as unknown as Chat))!
}
const listed = () => messages.list.value
const said = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => {
  ;[sent, draft] = [[], { replyTo: question }]
  blocked.value = null
  locationAccess.value = 'open'
  useToast().clearAll()
  vi.spyOn(smartGeolocation, 'getCurrentPosition').mockResolvedValue(fix)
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
  expect([listed().length, draft.replyTo, said()]).toEqual([1, null, []])
})

it.each([
  ['knows nothing', async () => Promise.reject(new Error('Geolocation unavailable'))],
  ['only guesses', async () => ({ ...fix, confidence: 5 })],
  ['only remembers where it was long ago', async () => kept(3)],
  [
    'has just been forbidden to',
    async () => {
      locationAccess.value = 'asks'
      return kept(0)
    },
  ],
  ['may be deceived', async () => ({ ...fix, isSpoofed: true })],
])('tells nothing when the device %s, and says so each time', async (_, locate) => {
  vi.mocked(smartGeolocation.getCurrentPosition).mockImplementation(locate)
  const place = openChat()
  await place.share()
  useToast().removeToast(useToast().toasts.value[0]!.id)
  await place.share()
  expect([sent, said()]).toEqual([[], ['Не удалось поделиться геолокацией']])
})

it('tells where the device was a minute ago when its satellites are jammed now', async () => {
  vi.mocked(smartGeolocation.getCurrentPosition).mockResolvedValue(kept(1))
  await openChat().share()
  expect([sent.length, said()]).toEqual([1, []])
})

it('counts a place as sent when only the reply was lost', async () => {
  vi.mocked(apiService.sendMessage).mockImplementation(async (_path, _id, body) => {
    messages.put({ id: 'm1', sender_id: 'anna', ...body } as ChatMessage) // as the live room has told it
    throw new Error('Network Error')
  })
  await openChat().share()
  expect([said(), draft.replyTo]).toEqual([[], null])
})

it('shows a place in a room at once, however rough, and takes it back when it fails', async () => {
  vi.mocked(smartGeolocation.getCurrentPosition).mockResolvedValue({ ...fix, confidence: 5 })
  const place = openChat({ isExact: false, waits: false })
  const rows: unknown[] = []
  const { sendMessage } = apiService
  vi.mocked(apiService.sendMessage).mockImplementationOnce(async (...call) => {
    rows.push([listed().map(({ is_sending }) => is_sending), draft.replyTo, place.step.value])
    return sendMessage(...call)
  })
  await place.share()
  expect(rows).toEqual([[[true], null, null]])
  expect(listed()).toMatchObject([{ id: 'm1', is_sending: false }])

  draft.replyTo = question
  vi.mocked(apiService.sendMessage).mockRejectedValueOnce(new Error('Network Error'))
  await place.share()
  expect([listed().length, draft.replyTo]).toEqual([1, question])
  expect(said()).toEqual(['Не удалось поделиться геолокацией'])
})

it('can be stopped only as long as nothing is on its way', async () => {
  const place = openChat()
  const steps = [place.step.value]
  vi.mocked(smartGeolocation.getCurrentPosition).mockImplementation(async () => {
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
  vi.mocked(smartGeolocation.getCurrentPosition).mockImplementation(async () => {
    end()
    return fix
  })
  await openChat().share()
  expect([sent, said()]).toEqual([[], []])
})

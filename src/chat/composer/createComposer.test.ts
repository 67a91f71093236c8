import { effectScope, nextTick, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import { wsService } from '@/server/live/wsService'
import { isTyping } from '@/shell/recovery/typing'
import type { Chat, WrittenMessage } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { forgetChat } from '../conversation/forgetChat'
import { conversationOfAnna, message } from '../conversation/testChat'
import { createComposer } from './createComposer'

let accountId: string | null
vi.mock('@/server/auth/authStore', () => ({
  useAuthStore: () => ({ captureAuthSession: () => ({ accountId }) }),
}))
vi.mock('../conversation/messageCache', () => ({ messageCache: { forget() {} } }))
vi.mock('../outbox/messageOutbox', () => ({ cancelMessagesTo() {} }))

const photo = { kind: 'image', name: 'wheel.jpg' } as QueuedAttachment
const voice = { kind: 'voice', name: 'voice.webm' } as QueuedAttachment
const question = message('Долго вам ехать?', 1)

let sent: WrittenMessage[]
let told: string[]
const blocked = ref<{ title: string; text: string } | null>(null)
let screen: EffectScope
let chats = 0

function openComposer(id = `written ${++chats}`) {
  const conversation: Conversation = { ...conversationOfAnna(id), blocked }
  const chat = {
    conversation,
    sending: { send: draft => void sent.push(draft) },
  } as Chat
  screen = effectScope()
  return screen.run(() => createComposer(chat))!
}

beforeEach(() => {
  ;[sent, told, blocked.value, accountId] = [[], [], null, 'anna']
  vi.useFakeTimers()
  vi.spyOn(wsService, 'isConnected', 'get').mockReturnValue(true)
  vi.spyOn(wsService, 'emit').mockImplementation(event => void told.push(event))
})
afterEach(() => screen.stop())

it.each<[string, Partial<WrittenMessage>, Partial<WrittenMessage> | null]>([
  ['a text, without the space around it', { text: ' Еду \n' }, { text: 'Еду' }],
  ['a photo without words', { attachment: photo }, { text: '', attachment: photo }],
  ['an answer', { text: 'Минут десять', replyTo: question }, { text: 'Минут десять', replyTo: question }],
  ['nothing but spaces', { text: '  ' }, null],
])('sends %s', (_, written, expected) => {
  const composer = openComposer()
  Object.assign(composer.draft, written)
  composer.send()
  expect(sent).toEqual(expected ? [{ text: '', replyTo: null, attachment: null, ...expected }] : [])
  expect(composer.draft.text).toBe(expected ? '' : written.text)
  expect(composer.draft).toMatchObject({ replyTo: null, attachment: null })
})

it('sends a quick phrase with all that is chosen, and a recording beside what is being written', () => {
  const composer = openComposer()
  Object.assign(composer.draft, { text: 'Я у мо', replyTo: question })
  composer.sendAtOnce(voice)
  expect(composer.draft).toMatchObject({ text: 'Я у мо', replyTo: null })
  composer.draft.attachment = photo
  composer.send('📍 Я на месте, где вы?')
  expect(composer.draft.text).toBe('')
  expect(sent).toEqual([
    { text: '', replyTo: question, attachment: voice },
    { text: '📍 Я на месте, где вы?', replyTo: null, attachment: photo },
  ])
})

it.each<[string, () => Promise<QueuedAttachment>, QueuedAttachment | null]>([
  ['with the photo that is ready in a moment', async () => photo, photo],
  ['alone when nothing comes of the photo', () => Promise.reject(new Error('unfit')), null],
  ['alone when a film takes long', () => new Promise(() => {}), null],
])('sends words %s, wherever the person is by then', async (_, ready, attachment) => {
  const { draft, progress, send } = openComposer()
  Object.assign(draft, { text: 'Вот она', replyTo: question })
  progress.value = { ready: ready() }
  send()
  expect([sent, draft.text]).toEqual([[], ''])
  draft.text = 'Гайки закисли'
  send()
  screen.stop()
  expect(isTyping(), 'a reload would cost them').toBe(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent).toEqual([
    { text: 'Гайки закисли', replyTo: null, attachment: null },
    { text: 'Вот она', replyTo: question, attachment },
  ])
})

it.each<[string, (composer: ReturnType<typeof openComposer>) => void]>([
  ['that one', ({ draft }) => (draft.attachment = photo)],
  ['the one before it, when nothing comes of the next', () => {}],
])('once a photo goes with words, the composer no longer has %s', async (_, happen) => {
  const composer = openComposer()
  const { draft, progress, medium, send } = composer
  Object.assign(draft, { text: 'Вот она', attachment: { ...photo, name: 'face.jpg' } })
  progress.value = { ready: Promise.resolve(photo) }
  send()
  happen(composer)
  progress.value = null
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, medium.value]).toEqual([[{ text: 'Вот она', replyTo: null, attachment: photo }], null])
})

it.each<[string, () => void]>([
  ['somebody has signed out', () => (accountId = null)],
  ['the chat is closed', () => (blocked.value = { title: 'Чат закрыт', text: '' })],
])('gives words back that still wait when %s', async (_, happen) => {
  const { draft, progress, send } = openComposer()
  draft.text = 'Вот она'
  progress.value = { ready: new Promise(resolve => setTimeout(resolve, 1000, photo)) }
  send()
  draft.text = 'Гайки '
  await nextTick()
  happen()
  localStorage.clear()
  await vi.advanceTimersByTimeAsync(1000)
  expect([sent, draft.text]).toEqual([[], 'Вот она\nГайки '])
  expect(localStorage, 'a device that was cleared').toHaveLength(0)
})

it('sends nothing that waits once the account is no longer in the chat', async () => {
  const { draft, progress, send } = openComposer('left')
  draft.text = 'Вот она'
  progress.value = { ready: Promise.resolve(photo) }
  send()
  void forgetChat({ ownerUserId: 'anna', chatType: 'direct', chatId: 'left' })
  await vi.advanceTimersByTimeAsync(5000)
  expect([sent, draft.text]).toEqual([[], ''])
})

it('sends a quick phrase at once, without the photo that is being replaced', () => {
  const { draft, progress, medium, send } = openComposer()
  Object.assign(draft, { text: 'Вот она', attachment: photo })
  progress.value = { ready: Promise.resolve(photo) }
  send('Еду')
  progress.value = null
  expect(sent).toEqual([{ text: 'Еду', replyTo: null, attachment: null }])
  expect(medium.value).toEqual(photo)
})

it('sends nothing into a closed chat, and loses nothing', () => {
  blocked.value = { title: 'Чат закрыт', text: '' }
  const composer = openComposer()
  composer.draft.text = 'Спасибо!'
  composer.send()
  composer.sendAtOnce(voice)
  expect([sent, composer.draft.text]).toEqual([[], 'Спасибо!'])
})

it('keeps what is being written in each chat, but no file', () => {
  const { draft } = openComposer('bridge')
  Object.assign(draft, { text: 'Стою за', replyTo: question, attachment: photo })
  screen.stop()
  expect(openComposer('station').draft.text).toBe('')
  screen.stop()
  expect(openComposer('bridge').draft).toMatchObject({ text: 'Стою за', replyTo: question, attachment: null })
})

it('tells of the writing at most every 1.2 s, and of its end', () => {
  const { typing, send } = openComposer()
  for (let ms = 0; ms < 5000; ms += 100) {
    typing.typed()
    vi.advanceTimersByTime(100)
  }
  expect(told).toEqual(Array(5).fill('chat:typing'))
  vi.advanceTimersByTime(2100)
  expect(told.slice(5)).toEqual(['chat:stopTyping'])
  typing.typed()
  send('Еду')
  typing.typed()
  expect(told.slice(6)).toEqual(['chat:typing', 'chat:stopTyping', 'chat:typing'])
})

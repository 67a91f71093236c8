import { effectScope, nextTick, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import { wsService } from '@/server/live/wsService'
import type { Chat, MessageDraft } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { conversationOfAnna, message } from '../conversation/testChat'
import { createComposer } from './createComposer'

const photo = { kind: 'image', name: 'wheel.jpg' } as QueuedAttachment
const voice = { kind: 'voice', name: 'voice.webm' } as QueuedAttachment
const question = message('Долго вам ехать?', 1)

let sent: MessageDraft[]
let told: string[]
let blocked: { title: string; text: string } | null
let screen: EffectScope
let chats = 0

function openComposer(id = `written ${++chats}`) {
  const conversation: Conversation = { ...conversationOfAnna(id), blocked: ref(blocked) }
  const chat = {
    conversation,
    sending: { send: draft => void sent.push(draft) },
  } as Chat
  screen = effectScope()
  return screen.run(() => createComposer(chat))!
}

beforeEach(() => {
  ;[sent, told, blocked] = [[], [], null]
  vi.useFakeTimers()
  vi.spyOn(wsService, 'isConnected', 'get').mockReturnValue(true)
  vi.spyOn(wsService, 'emit').mockImplementation(event => void told.push(event))
})
afterEach(() => screen.stop())

it.each<[string, Partial<MessageDraft>, Partial<MessageDraft> | null]>([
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

type Composer = ReturnType<typeof openComposer>
it.each<[string, (composer: Composer) => void, QueuedAttachment | null | undefined]>([
  [
    'with a photo that is ready in a moment',
    ({ draft, progress }) => {
      draft.attachment = photo
      progress.value = null
    },
    photo,
  ],
  ['alone when a film takes long', () => vi.advanceTimersByTime(5000), null],
  ['alone when the chat is left', () => screen.stop(), null],
  ['not yet when nothing comes of the photo', ({ progress }) => void (progress.value = null), undefined],
])('sends words %s, and never what is being replaced', async (_, happen, attachment) => {
  const composer = openComposer()
  const replaced = { kind: 'image', name: 'face.jpg' } as QueuedAttachment
  Object.assign(composer.draft, { text: 'Вот она', attachment: replaced })
  composer.progress.value = {}
  await nextTick()
  composer.send()
  expect(sent).toEqual([])
  happen(composer)
  await nextTick()
  expect(sent).toEqual(attachment === undefined ? [] : [{ text: 'Вот она', replyTo: null, attachment }])
})

it('sends a quick phrase at once, after the words that wait and without the photo that is being replaced', () => {
  const { draft, progress, medium, send } = openComposer()
  Object.assign(draft, { text: 'Вот она', attachment: photo })
  progress.value = {}
  send()
  send('Еду')
  progress.value = null
  expect(sent).toEqual(['Вот она', 'Еду'].map(text => ({ text, replyTo: null, attachment: null })))
  expect(medium.value).toEqual(photo)
})

it('sends nothing into a closed chat, and loses nothing', () => {
  blocked = { title: 'Чат закрыт', text: '' }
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
  expect(openComposer('bridge').draft).toEqual({ text: 'Стою за', replyTo: question, attachment: null })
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

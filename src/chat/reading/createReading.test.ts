import { effectScope, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest'
import { apiService } from '@/server/api/apiService'
import type { ChatMessage } from '@/server/device/chatMessages'
import { lazyFeatures } from '@/shell/root/lazyFeatures'
import type { Chat } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { createMessages } from '../conversation/createMessages'
import { at, conversationOfAnna, message } from '../conversation/testChat'
import { createReading } from './createReading'
import { isInView } from './isInView'

vi.mock('./isInView', () => ({ isInView: vi.fn() }))
vi.mock('@/server/device/chatCache', () => ({ addMessage: async () => {} }))
const acknowledge = vi.hoisted(() => vi.fn(async (_reading: object) => ({ success: true })))
vi.mock('@/accounts/header/groupReadAcknowledgement', () => ({ acknowledgeGroupChatRead: acknowledge }))

let screen: EffectScope
let chats = 0
function openChat(written: ChatMessage[], kind: Partial<Conversation> = {}) {
  const conversation = { ...conversationOfAnna(`read ${++chats}`), ...kind }
  const messages = createMessages(conversation)
  const view = { isAtEnd: ref(true) }
  const chat = { conversation, messages, view, history: { state: ref('ready') } } as unknown as Chat
  written.forEach(messages.put)
  screen = effectScope()
  chat.reading = screen.run(() => createReading(chat))!
  const read = () => messages.list.value.filter(({ status }) => status === 'read').map(({ id }) => id)
  const hear = (event: string, payload: object) =>
    chat.reading.hears[event]!({ chatId: conversation.id, readAt: at(59), ...payload })
  return { ...chat, view, read, hear }
}
const fromIgor = (id: string, more: ChatMessage = {}) =>
  message(id, Number(id), { sender_id: 'igor', ...more })

let markRead: MockInstance<typeof apiService.markMessagesRead>
const told = () => markRead.mock.calls.map(([, , sent]) => (sent as { messageIds: string[] }).messageIds)
let isCovered = false

beforeEach(() => {
  vi.useFakeTimers()
  isCovered = false
  vi.mocked(isInView).mockImplementation(() => !isCovered)
  markRead = vi.spyOn(apiService, 'markMessagesRead').mockImplementation(async (_path, chatId, sent) => ({
    success: true,
    chatId,
    readBy: 'anna',
    readAt: at(59),
    unreadMessageCount: 0,
    ...sent,
  }))
})
afterEach(() => {
  screen.stop()
  vi.useRealTimers()
})

it.each<[string, ChatMessage, boolean]>([
  ['a message of the other one', fromIgor('1'), true],
  ['their call', fromIgor('1', { message_type: 'system' }), true],
  ["one's own call", message('1', 1, { message_type: 'system' }), false],
  ['what nobody has written', { id: '1', message_type: 'system' }, false],
  ['what was read before', fromIgor('1', { status: 'read' }), false],
])('counts as unread only what a receipt can mark: %s', (_, written, expected) => {
  const { reading, messages } = openChat([written])
  expect(reading.isUnread(messages.list.value[0]!)).toBe(expected)
})

describe('tells what has been read', () => {
  it('once it has stayed in sight for a moment, and only once', async () => {
    const chatsRead = vi.spyOn(lazyFeatures, 'chatsRead')
    const { reading, read, conversation } = openChat([fromIgor('1'), fromIgor('2'), message('3', 3)])
    reading.saw(['1'])
    await vi.advanceTimersByTimeAsync(200)
    reading.saw(['2', '3'])
    await vi.advanceTimersByTimeAsync(200)
    expect(told()).toEqual([])
    await vi.advanceTimersByTimeAsync(5000)
    expect(told()).toEqual([['2']])
    expect(read()).toEqual(['2'])
    expect(chatsRead).toHaveBeenCalledExactlyOnceWith([conversation.id])
  })

  it('also while one message after another comes', async () => {
    const { reading, messages } = openChat([fromIgor('1')])
    reading.saw(['1'])
    for (let more = 2; more < 5; more++) {
      await vi.advanceTimersByTimeAsync(200)
      messages.put(fromIgor(`${more}`))
    }
    expect(told()).toEqual([['1']])
  })

  it('when nothing lies on it any more', async () => {
    const { reading } = openChat([fromIgor('1')])
    isCovered = true
    reading.saw(['1'])
    await vi.advanceTimersByTimeAsync(5000)
    expect(told()).toEqual([])
    isCovered = false
    await vi.advanceTimersByTimeAsync(2000)
    expect(told()).toEqual([['1']])
  })

  it('by the hundred, and no more of what the service leaves unread', async () => {
    const ids = Array.from({ length: 150 }, (_, n) => `${n + 100}`)
    const { reading } = openChat(ids.map(id => fromIgor(id)))
    markRead.mockResolvedValue({ success: true, chatId: 'x', readBy: 'anna', readAt: at(1), messageIds: [] })
    reading.saw(ids)
    await vi.advanceTimersByTimeAsync(5000)
    expect(told().map(({ length }) => length)).toEqual([100, 50])
  })

  it('and looks at nothing more once the chat is left, even if an answer was on its way', async () => {
    const { reading } = openChat([fromIgor('1'), fromIgor('2')])
    vi.mocked(isInView).mockReturnValueOnce(true).mockReturnValueOnce(false)
    markRead.mockImplementationOnce(async () => {
      screen.stop()
      return { success: true, chatId: 'x', readBy: 'anna', readAt: at(1), messageIds: [] }
    })
    reading.saw(['1', '2'])
    await vi.advanceTimersByTimeAsync(5000)
    expect([told(), vi.getTimerCount()]).toEqual([[['1']], 0])
  })

  it('again with the next news when the line was dead', async () => {
    const { reading, messages } = openChat([fromIgor('1')])
    markRead.mockRejectedValueOnce(new Error('Network Error'))
    reading.saw(['1'])
    await vi.advanceTimersByTimeAsync(5000)
    expect(told()).toHaveLength(1)
    messages.put(message('2', 2))
    await vi.advanceTimersByTimeAsync(500)
    expect(told()).toEqual([['1'], ['1']])
  })
})

it.each<[string, object, string[]]>([
  ['by the other one', { readBy: 'igor' }, ['1']],
  ['by oneself elsewhere', { readBy: 'anna' }, ['2']],
  ['by somebody who has left', { readBy: 'olga' }, []],
  ['at no certain time', { readBy: 'igor', readAt: 'soon' }, []],
])('hears what was read %s', (_, receipt, expected) => {
  const { hear, read } = openChat([message('1', 1), fromIgor('2')])
  hear('read', { messageIds: ['1', '2'], ...receipt })
  expect(read()).toEqual(expected)
})

it('hears what has arrived, which takes nothing back from what was read', () => {
  const { hear, messages } = openChat([message('1', 1, { status: 'read' }), message('2', 2), fromIgor('3')])
  hear('delivered', { messageIds: ['1', '2', '3'] })
  expect(messages.list.value.map(({ status }) => status)).toEqual(['read', 'delivered', undefined])
})

it('knows who is writing until they stop, send it, or fall silent', async () => {
  const { hear, reading } = openChat([])
  hear('typing', { userId: 'anna' })
  expect(reading.typists.value).toEqual([])
  for (const end of [
    () => hear('stopTyping', { userId: 'igor' }),
    () => hear('newMessage', { message: fromIgor('1') }),
    () => vi.advanceTimersByTimeAsync(3000),
  ]) {
    hear('typing', { userId: 'igor' })
    await vi.advanceTimersByTimeAsync(2000)
    hear('typing', { userId: 'igor' })
    await vi.advanceTimersByTimeAsync(2000)
    expect(reading.typists.value).toEqual(['igor'])
    await end()
    expect(reading.typists.value).toEqual([])
  }
})

describe('in a group', () => {
  const group = () => {
    const { traits } = conversationOfAnna()
    return {
      kind: 'city',
      path: 'city-chats',
      live: { prefix: 'city_chat', idField: 'cityChatId', typing: ['userTyping', 'userStoppedTyping'] },
      traits: { ...traits, reads: 'upTo' },
    } as Partial<Conversation>
  }
  const marks = () =>
    acknowledge.mock.calls.map(
      ([{ acknowledgement }]: [{ acknowledgement?: { payload: { messageId: string } } }]) =>
        acknowledgement!.payload.messageId,
    )

  it('tells up to where one has read, once for many messages, and on every return to the end', async () => {
    const { messages, view } = openChat([fromIgor('1')], group())
    for (let id = 2; id < 50; id++) {
      messages.put(fromIgor(`${id}`))
      await vi.advanceTimersByTimeAsync(5)
    }
    await vi.advanceTimersByTimeAsync(400)
    view.isAtEnd.value = false
    messages.put(fromIgor('50'))
    await vi.advanceTimersByTimeAsync(400)
    expect(marks()).toEqual(['49'])
    view.isAtEnd.value = true
    await vi.advanceTimersByTimeAsync(400)
    expect(marks()).toEqual(['49', '50'])
  })

  it('marks what one wrote until the moment up to which another has read', () => {
    const { hear, read } = openChat(
      [message('1', 1), fromIgor('2'), message('3', 3), message('4', 4)],
      group(),
    )
    hear('read', { readBy: 'anna', readAt: at(9) })
    expect(read()).toEqual([])
    hear('read', { readBy: 'olga', readAt: at(3) })
    expect(read()).toEqual(['1', '3'])
  })
})

import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, ref, type EffectScope } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { OutboxItem } from '@/server/device/offlineQueue'
import { testOutboxItem } from '@/server/device/testOutboxItem'
import type { Chat, ChatOutbox, WrittenMessage } from '../conversation/chat'
import { createMessages } from '../conversation/createMessages'
import { conversationOfAnna, message } from '../conversation/testChat'
import { createChatOutbox } from './createChatOutbox'
import { createQueuedAttachment } from './createQueuedAttachment'
import { MESSAGE_OUTBOX_EVENT, type OutboxStep } from './outboxSteps'

const outbox = vi.hoisted(() => ({
  waiting: [] as unknown[],
  sendThroughOutbox: vi.fn(),
  markOutboxMessageSent: vi.fn(),
  cancelMessageOutbox: vi.fn(async () => {}),
}))
vi.mock('./messageOutbox', () => ({ ...outbox, processMessageOutbox: async () => {} }))
vi.mock('./unsentMessages', () => ({ getMessageOutboxSnapshot: async () => outbox.waiting }))
vi.mock('../conversation/messageCache', () => ({ messageCache: { moveInto() {}, store() {}, remove() {} } }))

let scope: EffectScope
let messages: Chat['messages']
let sending: ChatOutbox
let draft: WrittenMessage
const progress = ref<object | null>(null)
const reload = vi.fn()
const isDeleted = vi.fn(() => false)
const addresses = new Set<string>()

function open(returnsRefusedUpload = false) {
  const { traits, ...anna } = conversationOfAnna()
  const conversation = { ...anna, traits: { ...traits, returnsRefusedUpload } }
  draft = { text: '', replyTo: null, attachment: null }
  messages = createMessages(conversation)
  scope = effectScope()
  sending = scope.run(() =>
    createChatOutbox({
      conversation,
      messages,
      composer: { draft, progress },
      view: { scrollToLatest() {} },
      history: { reload, isDeleted },
    } as unknown as Chat),
  )!
  return flushPromises()
}
const send = (draft: Partial<WrittenMessage>) => {
  sending.send({ text: 'Еду', replyTo: null, attachment: null, ...draft })
  return outbox.sendThroughOutbox.mock.lastCall![0] as OutboxItem
}
const tell = (step: OutboxStep) =>
  window.dispatchEvent(new CustomEvent(MESSAGE_OUTBOX_EVENT, { detail: step }))
const photo = () => createQueuedAttachment('image', new File(['photo'], 'wheel.jpg'))
const last = (): ChatMessage => messages.list.value.at(-1)!

beforeEach(async () => {
  reload.mockClear()
  progress.value = null
  isDeleted.mockReturnValue(false)
  outbox.waiting = []
  URL.createObjectURL = () => {
    const address = `blob:${addresses.size}`
    addresses.add(address)
    return address
  }
  URL.revokeObjectURL = address => void addresses.delete(address)
  await open()
})
afterEach(() => {
  scope.stop()
  expect([...addresses], 'previews that nobody releases').toEqual([])
})

it('puts a new message behind all others, even when the clock of the device is slow', () => {
  const future = new Date(Date.now() + 3_600_000).toISOString()
  messages.put(
    message('m1', 0, { sender_id: 'igor', sender: { id: 'igor', full_name: 'Игорь' }, created_at: future }),
  )
  const item = send({ replyTo: messages.find('m1')! })
  expect(last()).toMatchObject({ id: item.tempId, is_mine: true, is_sending: true })
  expect(last().reply_to).toMatchObject({ id: 'm1', content: 'm1', sender_name: 'Игорь' })
  expect(item).toMatchObject({ reply_to_id: 'm1', chatId: 'chat', ownerUserId: 'anna' })
  expect(send({}).createdAt > item.createdAt).toBe(true)
})

it('shows how far a message has got, until the service has it', async () => {
  const item = send({ attachment: photo() })
  tell({ phase: 'uploading', item, progress: 40 })
  expect(last()).toMatchObject({ image_url: 'blob:0', is_upload_cancelable: true, upload_progress: 40 })
  tell({ phase: 'retry', item })
  expect(last()).toMatchObject({ is_queued: true, is_sending: false, is_upload_cancelable: false })
  tell({ phase: 'sending', item: { ...item, chatId: 'another' } })
  expect(last().is_queued).toBe(true)
  tell({
    phase: 'sent',
    item,
    message: { id: 'm1', client_msg_id: item.clientMsgId, is_mine: true, image_url: '/media/1' },
  })
  await flushPromises()
  expect(messages.list.value).toHaveLength(1)
  expect(last()).toMatchObject({ id: 'm1', image_url: '/media/1', is_queued: false })
  expect(addresses.size).toBe(0)
})

it('sends a photo that was ready only when the chat was left, and shows it if that is open again', async () => {
  scope.stop()
  expect(send({ attachment: photo() }).attachment).toMatchObject({ name: 'wheel.jpg' })
  const left = sending
  await open()
  sending = left
  const { tempId } = send({ attachment: photo() })
  expect(last()).toMatchObject({ id: tempId, is_sending: true })
})

it('knows a message that has arrived although its reply was lost', async () => {
  const item = send({})
  messages.put({ id: 'm1', client_msg_id: item.clientMsgId, sender_id: 'anna' })
  await flushPromises()
  expect(outbox.markOutboxMessageSent).toHaveBeenCalledWith(item)
  tell({ phase: 'failed', item })
  expect(last()).toMatchObject({ id: 'm1', is_failed: false })
})

it('asks why a message was refused: the person may have been removed from the chat', () => {
  const item = send({})
  expect(reload).not.toHaveBeenCalled()
  tell({ phase: 'failed', item })
  expect(reload).toHaveBeenCalledOnce()
})

it.each([
  ['stays when that is only too old to be listed', false, 'm1'],
  ['goes with that, and the words are sent', true, null],
])('what a failed message answers %s', (_, isGone, answered) => {
  const question = message('m1', 0, { createdAt: '2026-12-01T10:00:00Z' })
  const item = send({ replyTo: question })
  tell({ phase: 'failed', item: { ...item, status: 'failed' } })
  isDeleted.mockReturnValue(isGone)
  sending.retry({ id: item.tempId })
  const { id, createdAt } = question
  expect(isDeleted).toHaveBeenLastCalledWith(expect.objectContaining({ id, createdAt }))
  const [sent] = outbox.sendThroughOutbox.mock.lastCall!
  expect(sent).toMatchObject({ content: 'Еду', reply_to_id: answered })
  expect(last().reply_to?.id ?? null).toBe(answered)
})

describe('in a room, a medium that the service refuses', () => {
  beforeEach(() => {
    scope.stop()
    return open(true)
  })
  const refuse = (item: OutboxItem) => tell({ phase: 'failed', item: { ...item, attempts: 1 } })

  it('goes back into the composer with its words and what it answers', () => {
    const item = send({ attachment: photo(), replyTo: message('m1', 0, { sender_id: 'igor' }) })
    refuse(item)
    expect(draft).toMatchObject({ text: 'Еду', replyTo: { id: 'm1' }, attachment: { name: 'wheel.jpg' } })
    expect(outbox.cancelMessageOutbox).toHaveBeenCalledWith({ ...item, attempts: 1 })
  })

  it.each<[string, (item: OutboxItem) => void]>([
    ['the person is writing again', () => (draft.text = 'Вот')],
    ['another is being prepared', () => (progress.value = {})],
    [
      'it was tried again on request',
      item => {
        tell({ phase: 'failed', item: { ...item, status: 'failed', attempts: 6 } })
        sending.retry({ id: item.tempId })
      },
    ],
    ['the service has the medium', item => (item.attachment = null)],
  ])('stays in the list when %s', (_, happen) => {
    const item = send({ attachment: photo() })
    happen(item)
    refuse(item)
    expect(draft.attachment).toBeNull()
    expect(last().is_failed).toBe(true)
  })
})

it('brings back what waits on the device, and sends again what had been given up', async () => {
  scope.stop()
  outbox.waiting = [
    testOutboxItem({ tempId: 'temp-1', status: 'failed', attempts: 6 }),
    testOutboxItem({ tempId: 'temp-2', status: 'retry', attachment: photo() }),
    testOutboxItem({ tempId: 'temp-3', chatId: 'another' }),
  ]
  await open()
  expect(messages.list.value).toMatchObject([{ is_failed: true }, { is_queued: true, message_type: 'image' }])
  sending.retry(messages.find('temp-1')!)
  expect(outbox.sendThroughOutbox).toHaveBeenLastCalledWith(
    expect.objectContaining({ tempId: 'temp-1', status: 'sending', attempts: 0 }),
  )
  expect(last()).toMatchObject({ id: 'temp-1', is_sending: true, is_failed: false })

  tell({ phase: 'canceled', item: outbox.waiting[1] as OutboxItem })
  expect(messages.list.value).toHaveLength(1)
})

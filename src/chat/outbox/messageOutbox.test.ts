import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { canReachApi, shouldQueueOffline } from '@/server/api/reachability'
import { useAuthStore } from '@/server/auth/authStore'
import { testToken } from '@/server/auth/testToken'
import { change, clearAll } from '@/server/device/deviceDatabase'
import { getOfflineQueue, type OutboxItem } from '@/server/device/offlineQueue'
import { testOutboxItem } from '@/server/device/testOutboxItem'
import { clearStorePersistence } from '@/server/storePersistence'
import { isTyping } from '@/shell/recovery/typing'
import { createQueuedAttachment } from './createQueuedAttachment'
import {
  cancelMessageOutbox,
  markOutboxMessageSent,
  processMessageOutbox,
  sendThroughOutbox,
} from './messageOutbox'
import { MESSAGE_OUTBOX_EVENT, type OutboxStep } from './outboxSteps'

interface Sent {
  client_msg_id: string
  content: string
}
const api = vi.hoisted(() => ({
  sendMessage: vi.fn(),
  uploadChatImage: vi.fn(),
  discardChatMediaUpload: vi.fn(),
  setToken: vi.fn(),
}))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
vi.mock('@/server/api/reachability', () => ({ canReachApi: vi.fn(), shouldQueueOffline: vi.fn() }))

const stored = (client_msg_id: string) => ({
  success: true,
  data: { id: `of-${client_msg_id}`, client_msg_id },
})
const answer = async (_path: string, _id: string, sent: Sent) => stored(sent.client_msg_id)
const status = (status: number) => Object.assign(new Error(`HTTP ${status}`), { response: { status } })
const lost = () => Object.assign(new Error('Network Error'), { code: 'ERR_NETWORK' })
const never = () => new Promise<never>(() => {})

const message = (content: string, fields: Partial<OutboxItem> = {}) =>
  testOutboxItem({ tempId: `temp-${generateUuidV4()}`, content, ...fields })
const photo = (content: string) =>
  message(content, { attachment: createQueuedAttachment('image', new File(['photo'], 'wheel.jpg')) })
const posted = () => api.sendMessage.mock.calls.map(([, , { content }]) => content)
const waiting = async () => (await getOfflineQueue()).map(({ content, status }) => `${content}: ${status}`)

let told: string[] = []
window.addEventListener(MESSAGE_OUTBOX_EVENT, event => {
  const { phase, item } = (event as CustomEvent<OutboxStep>).detail
  told.push(`${item.content}: ${phase}`)
})

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  await clearAll()
  setActivePinia(createPinia())
  Object.assign(useAuthStore(), { user: { id: 'anna' }, token: 'token' })
  vi.mocked(canReachApi).mockReset().mockResolvedValue(true)
  vi.mocked(shouldQueueOffline).mockReset().mockResolvedValue(false)
  api.sendMessage.mockReset().mockImplementation(answer)
  api.uploadChatImage.mockReset().mockResolvedValue({ success: true, image_url: ' /media/1 ' })
  api.discardChatMediaUpload.mockReset().mockResolvedValue(null)
  told = []
})

it('stores a message before it is sent, until the service has confirmed it', async () => {
  let kept: string[] = []
  api.sendMessage.mockImplementation(async (...call: Parameters<typeof answer>) => {
    kept = await waiting()
    return answer(...call)
  })
  const item = message('Еду', { reply_to_id: 'm1' })
  await sendThroughOutbox(item)
  expect(kept).toEqual(['Еду: sending'])
  const sent = { content: 'Еду', reply_to_id: 'm1', client_msg_id: item.clientMsgId }
  expect(api.sendMessage).toHaveBeenCalledWith('chats', 'chat', sent, { retries: 0, timeout: 10_000 })
  expect([await waiting(), told]).toEqual([[], ['Еду: sending', 'Еду: sent']])
})

it.each([
  ['a dead spot', lost, false, { status: 'pending', attempts: 4 }],
  ['a lost reply', lost, true, { status: 'retry', attempts: 5 }],
  ['trouble of the service', () => status(503), true, { status: 'retry', attempts: 5 }],
  ['a refusal', () => status(403), true, { status: 'failed', attempts: 5 }],
])('after %s a message waits as long as it makes sense', async (_, error, isReachable, expected) => {
  api.sendMessage.mockRejectedValue(error())
  vi.mocked(canReachApi).mockResolvedValue(isReachable)
  await sendThroughOutbox(message('Еду', { attempts: 4 }))
  expect(await getOfflineQueue()).toMatchObject([expected])
})

it.each([
  [{ success: false, message: ' Чат закрыт ' }, 'failed', 'Чат закрыт'],
  [{ success: true, data: { success: false, message: 'Чат закрыт' } }, 'failed', 'Чат закрыт'],
  [{ success: true, data: { id: 'm1' } }, 'retry', /не подтвердил идентификатор/],
  [stored('another'), 'failed', 'Сервер вернул подтверждение другого сообщения'],
])('takes nothing else for a confirmation: %o', async (reply, status, lastError) => {
  api.sendMessage.mockResolvedValue(reply)
  await sendThroughOutbox(message('Еду'))
  const [item] = await getOfflineQueue()
  expect(item!.status).toBe(status)
  expect(item!.lastError).toMatch(lastError)
})

it('sends nothing without a connection, and gives up after the sixth answer', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValue(true)
  await sendThroughOutbox(message('Еду', { attempts: 5 }))
  expect([posted(), told]).toEqual([[], ['Еду: queued']])

  vi.mocked(shouldQueueOffline).mockResolvedValue(false)
  api.sendMessage.mockRejectedValue(status(500))
  await processMessageOutbox('anna')
  await processMessageOutbox('anna', { force: true })
  expect([posted(), await waiting()]).toEqual([['Еду'], ['Еду: failed']])
  expect((await getOfflineQueue())[0]!.lastError, 'the next attempt may get through').toBeNull()
})

it('lets a message rest before it tries again, but not for hours after the clock was set back', async () => {
  api.sendMessage.mockRejectedValueOnce(status(503))
  await sendThroughOutbox(message('Еду'))
  await processMessageOutbox('anna')
  expect(posted()).toEqual(['Еду'])
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() - 3 * 3_600_000)
  await processMessageOutbox('anna')
  expect(posted()).toEqual(['Еду', 'Еду'])
})

it('keeps the order of a chat, and holds up no other one', async () => {
  api.sendMessage.mockRejectedValueOnce(status(503))
  for (const item of [message('раз'), message('два'), message('Привет', { chatId: 'another' })])
    await sendThroughOutbox(item)
  expect(posted()).toEqual(['раз', 'Привет'])
  await processMessageOutbox('anna', { force: true })
  expect(posted().slice(2)).toEqual(['раз', 'два'])
})

it('lets no text overtake another one whose request hangs, until that one is known to have arrived', async () => {
  api.sendMessage.mockImplementationOnce(never)
  const first = message('раз')
  void sendThroughOutbox(first)
  await vi.waitFor(() => expect(posted()).toEqual(['раз']))
  const sending = sendThroughOutbox(message('два'))
  await processMessageOutbox('anna', { force: true })
  expect(posted()).toEqual(['раз'])
  await markOutboxMessageSent(first)
  await sending
  await vi.waitFor(async () => expect([posted(), await waiting()]).toEqual([['раз', 'два'], []]))
})

it('sends at once, however long the service is asked who this is', async () => {
  Object.assign(useAuthStore(), { user: null, token: testToken({ id: 'anna' }) })
  api.sendMessage.mockImplementation(async (...call: Parameters<typeof answer>) => {
    Object.assign(useAuthStore(), { user: { id: 'anna' } })
    return answer(...call)
  })
  await sendThroughOutbox(message('Еду'))
  expect([posted(), told.at(-1)]).toEqual([['Еду'], 'Еду: sent'])
})

it('lets texts overtake an upload, and uploads nothing twice', async () => {
  let arrive = (_: unknown) => {}
  api.uploadChatImage.mockImplementationOnce(() => new Promise(resolve => (arrive = resolve)))
  const sending = sendThroughOutbox(photo('Колесо'))
  await vi.waitFor(() => expect(api.uploadChatImage).toHaveBeenCalled())
  await sendThroughOutbox(message('Вот оно'))
  api.sendMessage.mockRejectedValueOnce(status(500))
  arrive({ success: true, image_url: '/media/1', thumbnail_url: '/media/2' })
  await sending
  await processMessageOutbox('anna', { force: true })
  expect(posted()).toEqual(['Вот оно', 'Колесо', 'Колесо'])
  expect(api.sendMessage.mock.lastCall![2]).toMatchObject({
    image_url: '/media/1',
    thumbnail_url: '/media/2',
  })
  expect(api.uploadChatImage).toHaveBeenCalledOnce()
})

it('sends a photo that an earlier version of the application has uploaded', async () => {
  const { clientMsgId, ...item } = photo('Колесо')
  const media = { image_url: '/media/1', thumbnail_url: null }
  const left = { ...item, clientMsgId, uploadedMedia: { ...media, upload_operation_id: clientMsgId } }
  await change(['offlineQueue'], transaction => transaction.objectStore('offlineQueue').put(left))
  await processMessageOutbox('anna')
  expect(api.uploadChatImage).not.toHaveBeenCalled()
  expect(api.sendMessage.mock.lastCall![2]).toEqual({
    content: 'Колесо',
    ...media,
    client_msg_id: clientMsgId,
  })
})

it('keeps the reason why a file was refused, which holds up no other one', async () => {
  const tooLarge = Object.assign(status(413), { userMessage: 'Слишком большой' })
  api.uploadChatImage.mockRejectedValueOnce(tooLarge)
  await sendThroughOutbox(photo('Колесо'))
  await sendThroughOutbox(photo('Знак'))
  expect(posted()).toEqual(['Знак'])
  expect(await getOfflineQueue()).toMatchObject([
    { content: 'Колесо', status: 'failed', lastError: 'Слишком большой' },
  ])
})

it('gives up an upload for good, also when it has just come to its end', async () => {
  api.uploadChatImage.mockImplementationOnce(never)
  const item = photo('Колесо')
  void sendThroughOutbox(item)
  await vi.waitFor(() => expect(api.uploadChatImage).toHaveBeenCalled())
  await cancelMessageOutbox(item)
  expect(api.uploadChatImage.mock.lastCall![1].signal.aborted).toBe(true)

  const late = photo('Гайка')
  let cancelling: Promise<void> | undefined
  api.uploadChatImage.mockImplementationOnce(async () => {
    cancelling = cancelMessageOutbox(late)
    return { success: true, image_url: '/media/1', upload_operation_id: 'upload-1' }
  })
  await sendThroughOutbox(late)
  await cancelling
  expect(api.discardChatMediaUpload).toHaveBeenCalledExactlyOnceWith('upload-1')
  await processMessageOutbox('anna', { force: true })
  expect([posted(), await waiting()]).toEqual([[], []])
  expect(told.slice(-1)).toEqual(['Гайка: canceled'])
})

it('calls no message cancelled that the device could not remove', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValueOnce(true)
  const item = message('Еду')
  await sendThroughOutbox(item)
  const remove = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(() => {
    throw new DOMException('The device is full', 'QuotaExceededError')
  })
  await expect(cancelMessageOutbox(item)).rejects.toThrow('full')
  remove.mockRestore()
  expect(told).toEqual(['Еду: queued'])
  await processMessageOutbox('anna')
  expect(posted()).toEqual(['Еду'])
})

it.each([
  ['has been sent when the service has taken it', answer, 'sent'],
  ['is gone when the service has not taken it', () => Promise.reject(status(500)), 'canceled'],
])('a message that is cancelled while it is posted %s', async (_, reply, phase) => {
  const item = message('Еду')
  let cancelling: Promise<void> | undefined
  api.sendMessage.mockImplementationOnce((...call: Parameters<typeof answer>) => {
    cancelling = cancelMessageOutbox(item)
    return reply(...call)
  })
  await sendThroughOutbox(item)
  await cancelling
  expect([await waiting(), told]).toEqual([[], ['Еду: sending', `Еду: ${phase}`]])
})

it('sends nothing under the name of somebody else', async () => {
  api.uploadChatImage.mockImplementationOnce(async () => {
    Object.assign(useAuthStore(), { user: { id: 'igor' } })
    return { success: true, image_url: '/media/1' }
  })
  await sendThroughOutbox(photo('Колесо'))
  await processMessageOutbox('igor')
  await processMessageOutbox('anna')
  expect(posted()).toEqual([])
})

it('sends a text that another tab has begun to send before it slept, but uploads nothing beside it', async () => {
  const request = (_name: string, { signal }: LockOptions) =>
    new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason as Error)))
  vi.stubGlobal('navigator', { onLine: true, locks: { request } })
  const { setTimeout } = globalThis
  vi.stubGlobal('setTimeout', (end: () => void, ms?: number) => setTimeout(end, ms === 12_000 ? 0 : ms))
  await sendThroughOutbox(message('Еду'))
  await sendThroughOutbox(photo('Колесо'))
  vi.unstubAllGlobals()
  expect([posted(), await waiting()]).toEqual([['Еду'], ['Колесо: sending']])
})

const fillDevice = () =>
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('The device is full', 'QuotaExceededError')
  })

const isHeld = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }))

it('holds the page as long as a text is nowhere else', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValue(true)
  const put = fillDevice()
  const item = message('Еду')
  const setItem = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('The device is full', 'QuotaExceededError')
  })
  await sendThroughOutbox(item)
  const wasHeld = isHeld()
  setItem.mockRestore()
  put.mockRestore()
  await cancelMessageOutbox(item)
  expect([wasHeld, isHeld()]).toEqual([true, false])
})

it('holds the page as long as a photo is nowhere else', async () => {
  const put = fillDevice()
  api.uploadChatImage.mockImplementationOnce(never)
  const item = photo('Колесо')
  void sendThroughOutbox(item)
  await vi.waitFor(() => expect(api.uploadChatImage).toHaveBeenCalled())
  put.mockRestore()
  expect([isTyping(), isHeld()]).toEqual([true, true])
  await cancelMessageOutbox(item)
  expect([isTyping(), isHeld()]).toEqual([false, false])
})

it('keeps the order of writing, also for what the device could not store at once', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValue(true)
  const put = fillDevice()
  await sendThroughOutbox(message('Сверните направо', { createdAt: '2026-12-22T10:00:00Z' }))
  put.mockRestore()
  await sendThroughOutbox(message('Потом налево', { createdAt: '2026-12-22T10:00:09Z' }))
  vi.mocked(shouldQueueOffline).mockResolvedValue(false)
  await processMessageOutbox('anna')
  expect(posted()).toEqual(['Сверните направо', 'Потом налево'])
})

it('lets nothing overtake what the device holds while it gives no answer', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValueOnce(true)
  await sendThroughOutbox(message('Сверните направо', { createdAt: '2026-12-22T10:00:00Z' }))
  const silent = (['get', 'getAll'] as const).map(read =>
    vi.spyOn(IDBObjectStore.prototype, read).mockImplementation(() => {
      throw new DOMException('Connection lost', 'UnknownError')
    }),
  )
  await sendThroughOutbox(message('Потом налево', { createdAt: '2026-12-22T10:00:09Z' }))
  silent.forEach(read => read.mockRestore())
  expect(posted()).toEqual(['Сверните направо', 'Потом налево'])
})

it('sends a message that the full device has not taken', async () => {
  const put = fillDevice()
  api.sendMessage.mockRejectedValueOnce(lost())
  vi.mocked(canReachApi).mockResolvedValueOnce(false)
  await sendThroughOutbox(message('Еду'))
  await processMessageOutbox('anna')
  put.mockRestore()
  expect([posted(), told.at(-1)]).toEqual([['Еду', 'Еду'], 'Еду: sent'])
  expect(Object.keys(localStorage).join(), 'or the next page would send it again').not.toContain('outbox')
})

it('keeps a text that the full device has not taken when the phone ends the page, and then the sign-in', async () => {
  vi.mocked(shouldQueueOffline).mockResolvedValue(true)
  const put = fillDevice()
  await sendThroughOutbox(message('Еду'))
  for (const phase of ['sent', 'canceled']) {
    const item = message(`${phase} by another tab`)
    await sendThroughOutbox(item)
    window.dispatchEvent(new CustomEvent(MESSAGE_OUTBOX_EVENT, { detail: { phase, item } }))
  }
  put.mockRestore()
  clearStorePersistence('anna')

  vi.resetModules()
  const nextPage = await import('./unsentMessages')
  expect(await nextPage.getMessageOutboxSnapshot('anna')).toMatchObject([{ content: 'Еду' }])
})

it('says soon that a photo has gone from the device: no connection brings it back', async () => {
  const reading = vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValue(new DOMException('gone'))
  await sendThroughOutbox(photo('гвоздь'))
  expect(await waiting()).toEqual(['гвоздь: retry'])
  await processMessageOutbox('anna', { force: true })
  reading.mockRestore()
  expect(api.uploadChatImage).not.toHaveBeenCalled()
  expect(await waiting()).toEqual(['гвоздь: failed'])
})

import { beforeEach, expect, it, vi, type MockInstance } from 'vitest'
import { codedError } from '@/lib/codedError'
import { listen } from '@/lib/listen'
import { wsService } from '@/server/live/wsService'
import { acknowledgeGroupChatRead, GROUP_CHAT_READ_HTTP_SYNC_EVENT } from './groupReadAcknowledgement'

const payload = { cityChatId: 'c', messageId: 'm' }
const reading = { kind: 'city', acknowledgement: { event: 'city_chat:markRead', payload } } as const
let emit: MockInstance<typeof wsService.emitWithAck>
const refusal = (code: string) => codedError(code)

beforeEach(() => {
  emit = vi.spyOn(wsService, 'emitWithAck')
  vi.spyOn(wsService, 'socket', 'get').mockReturnValue({ connected: true } as never)
})

it('enters a room again that the connection has forgotten', async () => {
  emit.mockRejectedValueOnce(refusal('GROUP_CHAT_READ_DENIED')).mockResolvedValue({ success: true })
  expect(await acknowledgeGroupChatRead(reading)).toEqual({ success: true, transport: 'websocket' })
  expect(emit.mock.calls.map(([event, sent]) => [event, sent])).toEqual([
    ['city_chat:markRead', payload],
    ['city_chat:join', { cityChatId: 'c' }],
    ['city_chat:markRead', payload],
  ])
})

it('goes by an ordinary request when the live connection fails, and tells the page', async () => {
  emit.mockRejectedValue(refusal('WS_ACK_TIMEOUT'))
  const heard = vi.fn()
  const stop = listen(window, GROUP_CHAT_READ_HTTP_SYNC_EVENT, ({ detail }) => heard(detail))
  const data = { notification: { cityChatId: 'c' } }
  for (const reply of [
    { success: true, ...data },
    { success: true, data },
  ]) {
    const outcome = await acknowledgeGroupChatRead({ ...reading, httpAcknowledge: async () => reply })
    expect(outcome).toMatchObject({ success: true, transport: 'http', data })
  }
  stop()
  expect(heard.mock.calls).toEqual([[data.notification], [data.notification]])
})

const lost = Object.assign(new Error(), { response: { status: 409, data: { code: 'CHAT_CLOSED' } } })
it.each([
  ['no other way', {}, { code: 'WS_ACK_TIMEOUT' }],
  [
    'a refusal',
    { httpAcknowledge: async () => ({ success: false, data: { success: true } }) },
    { transport: 'http', code: 'WS_ACK_TIMEOUT' },
  ],
  ['a failure', { httpAcknowledge: () => Promise.reject(lost) }, { code: 'CHAT_CLOSED', status: 409 }],
  ['nothing to tell', { acknowledgement: null }, { code: 'INVALID_GROUP_READ_ACKNOWLEDGEMENT' }],
])('never rejects: %s', async (_, change, outcome) => {
  emit.mockRejectedValue(refusal('WS_ACK_TIMEOUT'))
  expect(await acknowledgeGroupChatRead({ ...reading, ...change })).toMatchObject({
    success: false,
    ...outcome,
  })
})

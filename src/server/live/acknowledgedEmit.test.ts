import { io, type Socket } from 'socket.io-client'
import { beforeEach, expect, it, vi } from 'vitest'
import { emitWithAcknowledgement } from './acknowledgedEmit'
import type { ClientEventName } from './events'
import { stubSocketServer, type SocketServerStub } from './testLine'

let line: SocketServerStub
let socket: Socket

beforeEach(() => {
  vi.useFakeTimers()
  line = stubSocketServer()
  socket = io('ws://service', { auth: { token: 'any' }, forceNew: true, reconnection: false })
  line.accept()
  return () => void vi.useRealTimers()
})

it('gives the confirmation', async () => {
  const confirmed = emitWithAcknowledgement(socket, 'chat:join', { chatId: 'a' })
  expect(line.sent).toMatchObject([{ event: 'chat:join', payload: { chatId: 'a' } }])
  line.answer({ success: true, chatId: 'a' })
  line.lose()
  await expect(confirmed).resolves.toEqual({ success: true, chatId: 'a' })
})

it.each([
  ['a refusal', () => line.answer({ success: false, code: 'NO' }), 'NO', { success: false, code: 'NO' }],
  [
    'a refusal without a code',
    () => line.answer({ success: 'true' }),
    'WS_ACK_REJECTED',
    { success: 'true' },
  ],
  ['an empty answer', () => line.answer(null), 'WS_ACK_REJECTED', null],
  ['a lost connection', () => line.lose(), 'WS_ACK_DISCONNECTED', undefined],
  ['silence', () => vi.advanceTimersByTime(4000), 'WS_ACK_TIMEOUT', undefined],
])('fails after %s', async (_, happen, code, details) => {
  const outcome = emitWithAcknowledgement(socket, 'chat:join', {}).catch(error => error)
  happen()
  expect(await outcome).toMatchObject({ code, details })
})

it.each([
  [50, 100],
  [60_000, 30_000],
  [0, 4000],
  [NaN, 4000],
])('waits, when told %s ms, for %s', async (timeoutMs, limit) => {
  const failed = vi.fn()
  const outcome = emitWithAcknowledgement(socket, 'chat:join', {}, { timeoutMs }).catch(failed)
  await vi.advanceTimersByTimeAsync(limit - 1)
  expect(failed).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  await outcome
  expect(failed.mock.lastCall![0].message).toBe(`Socket acknowledgement timed out after ${limit}ms`)
})

it('fails at once when nothing can be sent', async () => {
  const codeOf = (...[event, to = socket]: [string, (Socket | null)?]) =>
    emitWithAcknowledgement(to, event as ClientEventName, {}).catch(error => error.code)
  expect(await codeOf('')).toBe('WS_ACK_INVALID_EVENT')
  expect(await codeOf('connect')).toBe('WS_ACK_EMIT_FAILED')
  expect(await codeOf('chat:join', null)).toBe('WS_ACK_DISCONNECTED')
  line.lose()
  expect(await codeOf('chat:join')).toBe('WS_ACK_DISCONNECTED')
})

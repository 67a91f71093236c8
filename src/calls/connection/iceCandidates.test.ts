import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { applyPendingIceCandidates, createIceCandidateOutbox } from './iceCandidates'

const candidate = (name: string) => ({ candidate: name, sdpMid: '0', sdpMLineIndex: 0 })
const refused = (status: number) => Object.assign(new Error(), { response: { status } })
const settled = () => vi.advanceTimersByTimeAsync(0)

const send = vi.fn<(callId: string, sent: RTCIceCandidateInit, options: { signal: AbortSignal }) => unknown>()
const onDrop = vi.fn()
const sent = () => send.mock.calls.map(([callId, { candidate: name }]) => `${callId}:${name}`)

beforeEach(() => {
  vi.useFakeTimers()
  send.mockReset().mockResolvedValue(undefined)
  onDrop.mockReset()
})
afterEach(() => void vi.useRealTimers())

const createOutbox = (maxEntries?: number) =>
  createIceCandidateOutbox({ sendCandidate: async (...sending) => send(...sending), onDrop, maxEntries })

it('sends each candidate of a call once, one after the other', async () => {
  const outbox = createOutbox()
  const arrivals: (() => void)[] = []
  send.mockImplementation(() => new Promise<void>(resolve => arrivals.push(resolve)))
  expect(['a', 'a', 'b', ''].map(name => outbox.enqueue('1', candidate(name)))).toEqual([
    true,
    false,
    true,
    false,
  ])
  await settled()
  expect(sent(), 'the second waits for the first').toEqual(['1:a'])
  arrivals.pop()!()
  await settled()
  expect(sent()).toEqual(['1:a', '1:b'])
  arrivals.pop()!()
  await settled()
  expect(outbox.enqueue('1', candidate('a'))).toBe(false)
  expect(outbox.size).toBe(0)
})

it('keeps trying over a bad connection, then goes on with the next', async () => {
  send.mockImplementation((_, { candidate: name }) => {
    if (name === 'a') throw refused(503)
  })
  const outbox = createOutbox()
  outbox.enqueue('1', candidate('a'))
  outbox.enqueue('1', candidate('b'))
  for (const [delay, attempts] of [
    [250, 1],
    [1000, 2],
    [2500, 3],
  ] as const) {
    await vi.advanceTimersByTimeAsync(delay - 1)
    expect(send).toHaveBeenCalledTimes(attempts)
    await vi.advanceTimersByTimeAsync(1)
  }
  expect(sent()).toEqual(['1:a', '1:a', '1:a', '1:a', '1:b'])
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ reason: 'retry_exhausted', attempts: 4 }),
  )
})

it.each([
  ['once what the service refuses', refused(400), 1],
  ['again what got no answer', new Error('Network Error'), 2],
])('sends %s', async (_, failure, times) => {
  send.mockRejectedValueOnce(failure)
  createOutbox().enqueue('1', candidate('a'))
  await vi.advanceTimersByTimeAsync(250)
  expect(send).toHaveBeenCalledTimes(times)
})

it('drops what has no room', () => {
  const outbox = createOutbox(1)
  expect([outbox.enqueue('1', candidate('a')), outbox.enqueue('1', candidate('b'))]).toEqual([true, false])
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ reason: 'capacity' }))
})

it('forgets the candidates of an earlier call, also the one that waits to be repeated', async () => {
  send.mockRejectedValueOnce(refused(503))
  const outbox = createOutbox()
  outbox.enqueue('1', candidate('a'))
  outbox.enqueue('1', candidate('b'))
  await settled()
  outbox.enqueue('2', candidate('a'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent()).toEqual(['1:a', '2:a'])
  expect(send.mock.calls[0]![2].signal.aborted).toBe(true)

  outbox.dispose()
  expect(outbox.enqueue('3', candidate('a'))).toBe(false)
})

const [first, broken, foreign] = [
  { callId: '1', candidate: { candidate: 'first' } },
  { callId: '1', candidate: { candidate: 'broken' } },
  { callId: '2', candidate: { candidate: 'foreign' } },
]
const candidates = [first, broken, foreign]

it.each([
  [
    'nothing before the other side has described itself',
    null,
    { applied: 0, ignored: 0, remaining: candidates },
  ],
  ['those of this call, and keeps the refused', {}, { applied: 1, ignored: 1, remaining: [broken] }],
])('applies %s', async (_, remoteDescription, result) => {
  const addIceCandidate = vi.fn(async candidate => {
    if (candidate === broken.candidate) throw new Error('Refused')
  })
  const peerConnection = { remoteDescription, addIceCandidate } as unknown as RTCPeerConnection
  await expect(applyPendingIceCandidates({ candidates, peerConnection, activeCallId: '1' })).resolves.toEqual(
    result,
  )
})

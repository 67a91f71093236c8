import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { keepConnected } from './mediaPath'
import { callForTest } from './testCall'

const getCallIceServers = vi.fn()
vi.mock('@/server/api/apiService', () => ({
  apiService: { endCall: vi.fn(), getCallIceServers: () => getCallIceServers() },
}))
vi.mock('./ensureSocketConnected', () => ({ ensureSocketConnected: async () => true }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function openLine(isRenegotiated = true) {
  const line = callForTest()
  const negotiate = vi.spyOn(line.call.connection, 'negotiate').mockResolvedValue(isRenegotiated)
  line.call.run(() => keepConnected(line.call, line.peer))
  line.reach('connected')
  return { ...line, negotiate }
}

it.each<[string, [number, RTCIceConnectionState][], number | null]>([
  ['that is lost', [[0, 'disconnected']], 30],
  [
    'that was sought anew in vain',
    [
      [0, 'disconnected'],
      [5, 'checking'],
    ],
    30,
  ],
  [
    'that comes and goes without ever being open',
    [
      [0, 'disconnected'],
      [10, 'checking'],
      [20, 'disconnected'],
    ],
    30,
  ],
  [
    'that the browser gives up early',
    [
      [0, 'disconnected'],
      [5, 'failed'],
    ],
    20,
  ],
  [
    'that the browser gives up late',
    [
      [0, 'disconnected'],
      [25, 'failed'],
    ],
    30,
  ],
  [
    'that is found again',
    [
      [0, 'disconnected'],
      [29, 'connected'],
    ],
    null,
  ],
])('a way %s has its time, and no more', async (_, changes, endsAt) => {
  const { call, reach } = openLine()
  for (let second = 0; second < (endsAt ?? 120); second++) {
    for (const [at, state] of changes) if (at === second) reach(state)
    await vi.advanceTimersByTimeAsync(999)
    expect(call.isOver, `after ${second} s`).toBe(false)
    await vi.advanceTimersByTimeAsync(1)
  }
  expect(call.isOver).toBe(endsAt !== null)
})

it('says that the way is lost, tries until somebody hears it, and counts on', async () => {
  const { state, reach, negotiate } = openLine(false)
  await vi.advanceTimersByTimeAsync(3000)
  reach('disconnected')
  expect(state.callStatus).toBe('reconnecting')
  await vi.advanceTimersByTimeAsync(2500)
  expect(negotiate).toHaveBeenCalledTimes(3)
  expect(negotiate).toHaveBeenCalledWith({ key: 'ice-restart', iceRestart: true })

  reach('connected')
  await vi.advanceTimersByTimeAsync(4500)
  expect(negotiate).toHaveBeenCalledTimes(3)
  expect(state).toMatchObject({ callStatus: 'connected', callDuration: 10 })
})

it('doesn’t say that both hear each other before they have agreed on the other way', () => {
  const { state, peer, reach } = openLine()
  const agree = (signalingState: RTCSignalingState) => {
    Object.assign(peer, { signalingState })
    peer.dispatchEvent(new Event('signalingstatechange'))
  }
  reach('disconnected')
  agree('have-local-offer')
  reach('connected')
  expect(state.callStatus).toBe('reconnecting')
  agree('stable')
  expect(state.callStatus).toBe('connected')

  // Such as for a camera that is turned on.
  agree('have-local-offer')
  expect(state.callStatus).toBe('connected')
})

it('seeks another way with the relay’s password of now, but also without it', async () => {
  const { peer, reach, negotiate } = openLine()
  const use = vi.spyOn(peer, 'setConfiguration').mockImplementation(() => {
    throw new TypeError('An older browser')
  })
  const relay = { urls: 'turn:a.example', username: 'anna', credential: 'new' }
  getCallIceServers.mockResolvedValueOnce([relay]).mockReturnValueOnce(new Promise(() => {}))
  reach('disconnected')
  await vi.advanceTimersByTimeAsync(0)
  expect(use).toHaveBeenLastCalledWith({ iceServers: [relay] })
  expect(negotiate).toHaveBeenCalledOnce()

  reach('connected')
  reach('disconnected')
  await vi.advanceTimersByTimeAsync(2000)
  expect(negotiate).toHaveBeenCalledTimes(2)
})

import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { wsService } from '@/server/live/wsService'
import { startSignalling } from './signalling'
import { callForTest } from './testCall'

vi.mock('@/server/api/apiService', () => ({ apiService: { sendCallDescription: vi.fn() } }))

const answer = { type: 'answer', sdp: 'v=0 answer' } as const
const offer = { type: 'offer', sdp: 'v=0 offer' } as const

/** On a slow phone: it takes an answer only when `finish` is called. */
function openSlowLine() {
  let finish = () => {}
  const connection = Object.assign(new EventTarget(), {
    signalingState: 'stable',
    localDescription: null as RTCSessionDescriptionInit | null,
    createOffer: async () => offer,
    createAnswer: async () => answer,
    async setLocalDescription(own: RTCSessionDescriptionInit) {
      connection.localDescription = own
      connection.signalingState = own.type === 'offer' ? 'have-local-offer' : 'stable'
    },
    async setRemoteDescription({ type }: RTCSessionDescriptionInit) {
      if (type === 'answer') await new Promise<void>(resolve => (finish = resolve))
      connection.signalingState = type === 'answer' ? 'stable' : 'have-remote-offer'
    },
  })
  const { call, state } = callForTest()
  const peer = connection as unknown as RTCPeerConnection
  return { ...call.run(() => startSignalling(call, peer, async () => {})), state, finish: () => finish() }
}

it('answers the other’s next offer also while the answer to its own is still being used', async () => {
  const line = openSlowLine()
  await line.sendInitialOffer()
  const agreed = line.handleRemoteAnswer(answer)
  line.finish()
  await agreed

  const changed = line.negotiate({ key: 'local-media-change' })
  await vi.waitFor(() => expect(apiService.sendCallDescription).toHaveBeenCalledTimes(2))
  void line.handleRemoteAnswer(answer)
  const offered = line.handleRemoteOffer(offer)
  line.finish()
  await offered
  expect(apiService.sendCallDescription).toHaveBeenLastCalledWith('1', answer, expect.anything())
  await expect(changed).resolves.toBe(true)
})

it('doesn’t wait for an answer to an offer that the service has refused', async () => {
  vi.mocked(apiService.sendCallDescription).mockResolvedValueOnce({ success: false })
  await expect(openSlowLine().sendInitialOffer()).rejects.toThrow('REFUSED')
})

it('connects to the service anew when it has taken a later offer, no answer comes, and the way is lost', async () => {
  vi.useFakeTimers()
  const renew = vi.spyOn(wsService, 'renew').mockImplementation(() => {})
  const line = openSlowLine()
  await line.sendInitialOffer()
  await vi.advanceTimersByTimeAsync(40_000)
  expect(renew).not.toHaveBeenCalled()

  const agreed = line.handleRemoteAnswer(answer)
  line.finish()
  await agreed
  line.state.callStatus = 'connected'
  void line.negotiate({ key: 'local-media-change' })
  await vi.advanceTimersByTimeAsync(9000)
  expect(renew).not.toHaveBeenCalled()
  line.state.callStatus = 'reconnecting'
  await vi.advanceTimersByTimeAsync(8000)
  expect(renew).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

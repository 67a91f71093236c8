import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createOfferNegotiationCoordinator } from './createOfferNegotiationCoordinator'

/** Follows the states of a real connection as far as offers are concerned. */
function createPeer() {
  const peer = {
    signalingState: 'stable',
    localDescription: null as RTCSessionDescriptionInit | null,
    createOffer: vi.fn(async ({ iceRestart }: RTCOfferOptions) => ({
      type: 'offer' as const,
      sdp: iceRestart ? 'restart' : 'same way',
    })),
    async setLocalDescription(description: RTCSessionDescriptionInit) {
      const isRollback = description.type === 'rollback'
      if (peer.signalingState !== (isRollback ? 'have-local-offer' : 'stable')) throw new Error('Wrong state')
      peer.signalingState = isRollback ? 'stable' : 'have-local-offer'
      peer.localDescription = isRollback ? null : description
    },
  }
  return peer
}

let peer: ReturnType<typeof createPeer>
const sendOffer = vi.fn()
const onError = vi.fn()
const settled = () => vi.advanceTimersByTimeAsync(0)
const offers = () => sendOffer.mock.calls.map(([, { sdp }]) => sdp)

const createCoordinator = () =>
  createOfferNegotiationCoordinator({
    getPeerConnection: () => peer as unknown as RTCPeerConnection,
    getCallId: () => '1',
    sendOffer,
    onError,
  })

function answer(coordinator: ReturnType<typeof createCoordinator>) {
  peer.signalingState = 'stable'
  return coordinator.answerApplied()
}

beforeEach(() => {
  vi.useFakeTimers()
  peer = createPeer()
  sendOffer.mockReset().mockResolvedValue(undefined)
  onError.mockReset()
})
afterEach(() => void vi.useRealTimers())

it('makes one offer of equal requests, and the next of what is asked for meanwhile', async () => {
  const coordinator = createCoordinator()
  const restart = coordinator.request({ key: 'ice-restart', iceRestart: true })
  expect(coordinator.request({ key: 'ice-restart', iceRestart: true })).toBe(restart)
  await settled()
  const change = coordinator.request()
  await settled()
  expect(offers()).toEqual(['restart'])

  expect(answer(coordinator)).toBe(true)
  await expect(restart).resolves.toBe(true)
  await settled()
  expect(offers()).toEqual(['restart', 'same way'])
  answer(coordinator)
  await expect(change).resolves.toBe(true)
  expect(coordinator.isBusy).toBe(false)
})

it('takes back an offer that nobody answers, and goes on with the next', async () => {
  const coordinator = createCoordinator()
  const unanswered = coordinator.request({ key: 'ice-restart', iceRestart: true })
  await vi.advanceTimersByTimeAsync(19_000)
  void coordinator.request({ key: 'local-media-change' })
  await vi.advanceTimersByTimeAsync(1000)
  await expect(unanswered).resolves.toBe(false)
  expect(offers()).toEqual(['restart', 'same way'])
})

it('says that an offer could not be sent', async () => {
  const failure = new Error('Lost')
  sendOffer.mockRejectedValueOnce(failure)
  await expect(createCoordinator().request()).resolves.toBe(false)
  expect(onError).toHaveBeenCalledExactlyOnceWith(failure)
  await settled()
  expect(peer.signalingState).toBe('stable')
})

it('has succeeded with the answer, even if the reply to the sent offer is lost', async () => {
  const lost: ((failure: Error) => void)[] = []
  sendOffer.mockReturnValueOnce(new Promise((_, reject) => lost.push(reject)))
  const coordinator = createCoordinator()
  const change = coordinator.request()
  await settled()
  answer(coordinator)
  lost.pop()!(new Error('Lost'))
  await expect(change).resolves.toBe(true)
  await settled()
  expect(onError).not.toHaveBeenCalled()
})

it.each([
  [
    'while its own is being made',
    () =>
      peer.createOffer.mockImplementationOnce(async () => {
        peer.signalingState = 'have-remote-offer'
        return { type: 'offer', sdp: 'too late' }
      }),
    () => {},
  ],
  [
    'after its own was sent',
    () => {},
    (coordinator: ReturnType<typeof createCoordinator>) => {
      expect(coordinator.localOfferRolledBack()).toBe(true)
      peer.signalingState = 'have-remote-offer'
    },
  ],
])('gives way to an offer of the other side that comes %s, and asks again', async (_, before, after) => {
  before()
  const coordinator = createCoordinator()
  const change = coordinator.request()
  await settled()
  after(coordinator)
  sendOffer.mockClear()
  coordinator.signalingStateChanged()
  await settled()
  expect(sendOffer).not.toHaveBeenCalled()

  peer.signalingState = 'stable'
  coordinator.signalingStateChanged()
  await settled()
  expect(offers()).toEqual(['same way'])
  answer(coordinator)
  await expect(change).resolves.toBe(true)
})

it('leaves nobody waiting when it is cleared', async () => {
  const coordinator = createCoordinator()
  const running = coordinator.request()
  await settled()
  const waiting = coordinator.request()
  coordinator.clear()
  await expect(Promise.all([running, waiting])).resolves.toEqual([false, false])
})

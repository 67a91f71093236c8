import { expect, it, vi } from 'vitest'
import { answerSdpOffer, applyRemoteSdpAnswer, sdpOfferKey, sendSdpOffer } from './sdpSteps'

const offer = { type: 'offer', sdp: 'v=0 offer' } as const
const answer = { type: 'answer', sdp: 'v=0 answer' } as const

/** Notes what is done to it. */
function createLine(signalingState: RTCSignalingState) {
  const done: string[] = []
  const note = (what: string, next?: RTCSignalingState) => async () => {
    done.push(what)
    connection.signalingState = next ?? connection.signalingState
  }
  const connection = {
    signalingState,
    setRemoteDescription: vi.fn(note('remote', 'have-remote-offer')),
    setLocalDescription: vi.fn(note('local')),
    createOffer: async () => offer,
    createAnswer: async () => answer,
  }
  const flushIceCandidates = note('candidates')
  const sendAnswer = note('sent')
  return { connection: connection as unknown as RTCPeerConnection, done, flushIceCandidates, sendAnswer }
}

it.each<[RTCSignalingState, string[]]>([
  ['stable', ['remote', 'candidates', 'local', 'sent']],
  ['have-local-offer', ['remote', 'candidates', 'local', 'sent']],
  ['have-remote-offer', ['local', 'sent']],
])('answers an offer in the state "%s"', async (state, steps) => {
  const { done, ...line } = createLine(state)
  await expect(answerSdpOffer({ ...line, offer })).resolves.toBe(true)
  expect(done).toEqual(steps)
})

it('refuses to answer on a closed line', () =>
  expect(answerSdpOffer({ ...createLine('closed'), offer })).rejects.toThrow('Wrong signaling state'))

it('goes no further once the call is over', async () => {
  const { done, ...line } = createLine('stable')
  const isCurrent = () => !done.includes('candidates')
  await expect(answerSdpOffer({ ...line, offer, isCurrent })).rejects.toThrow('became stale while applying')
  expect(done).toEqual(['remote', 'candidates'])

  const sendOffer = vi.fn()
  await expect(sendSdpOffer({ ...line, callId: '1', sendOffer, isCurrent })).rejects.toThrow('stale')
  expect(sendOffer).not.toHaveBeenCalled()
})

it('takes an answer only when it waits for one', async () => {
  const { done, ...waiting } = createLine('have-local-offer')
  await expect(applyRemoteSdpAnswer({ ...createLine('stable'), answer })).resolves.toBe(false)
  await expect(applyRemoteSdpAnswer({ ...waiting, answer })).resolves.toBe(true)
  expect(done).toEqual(['remote', 'candidates'])
})

it('knows an offer again however its type is written', () => {
  expect(sdpOfferKey({ type: ' OFFER ', sdp: offer.sdp })).toBe(sdpOfferKey(offer.sdp))
  expect(() => sdpOfferKey({ type: 'offer' })).toThrow(TypeError)
})

import { expect, it, vi } from 'vitest'
import { applyPendingIceCandidates } from './applyPendingIceCandidates'

const [first, refused, foreign] = [
  { callId: '1', candidate: { candidate: 'first' } },
  { callId: '1', candidate: { candidate: 'refused' } },
  { callId: '2', candidate: { candidate: 'foreign' } },
]
const candidates = [first, refused, foreign]

it.each([
  [
    'nothing before the other side has described itself',
    null,
    { applied: 0, ignored: 0, remaining: candidates },
  ],
  ['those of this call, and keeps the refused', {}, { applied: 1, ignored: 1, remaining: [refused] }],
])('applies %s', async (_, remoteDescription, result) => {
  const addIceCandidate = vi.fn(async candidate => {
    if (candidate === refused.candidate) throw new Error('Refused')
  })
  const peerConnection = { remoteDescription, addIceCandidate } as unknown as RTCPeerConnection
  await expect(applyPendingIceCandidates({ candidates, peerConnection, activeCallId: '1' })).resolves.toEqual(
    result,
  )
})

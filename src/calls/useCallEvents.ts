import { watch } from 'vue'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import type { Call } from './call'
import { handleRemoteMediaChange } from './camera/remoteVideo'
import { callIdOf, candidateOf, descriptionOf } from './contracts'
import { callSlot } from './setup/callSlot'
import { handleCallAcceptance, handleCallEnd, refreshCallStatus } from './setup/outcome'

/** Each event names the call that it is about; one about any other changes nothing here. */
const about = (hear: (call: Call, event: unknown) => unknown) => (event: unknown) => {
  const callId = callIdOf(event)
  const call = callId && callSlot.getCurrent({ callId })
  if (call) hear(call, event)
}

/** The other's device offers a line, or tells of a way to itself. */
export const hearOtherDevice = about((call, event) => {
  const offer = descriptionOf(event)
  const candidate = candidateOf(event)
  if (offer) void call.connection.handleRemoteOffer(offer)
  if (candidate) void call.connection.handleRemoteIceCandidate(candidate as RTCIceCandidateInit)
})

/** What the service tells of the call that is on here. */
export function useCallEvents(findIncomingCall: () => Promise<boolean>) {
  /** Its end may have been told while nobody here could hear it, and whoever has hung up may be calling anew. */
  async function ask() {
    const call = callSlot.getCurrent({ requireBound: true })
    if (!call) return
    await refreshCallStatus(call)
    if (call.isOver) void findIncomingCall()
  }
  watch(
    () => callSlot.state?.state.callStatus,
    status => status === 'reconnecting' && void ask(),
  )

  /** The next call may have overtaken this word, and couldn't ring as long as the last one was on here. */
  const hearEnd = (likely: 'rejected' | 'missed') => (event: unknown) => {
    about(call => handleCallEnd(call, likely))(event)
    void findIncomingCall()
  }
  useSocketEvents({
    'call:accepted': about(handleCallAcceptance),
    'call:ended': hearEnd('rejected'),
    'call:timeout': hearEnd('missed'),
    'call:answer': about((call, event) => {
      const reply = descriptionOf(event)
      handleCallAcceptance(call)
      if (reply) void call.connection.handleRemoteAnswer(reply)
    }),
    'call:media-change': about(handleRemoteMediaChange),
    'socket:connected': ask,
  })
}

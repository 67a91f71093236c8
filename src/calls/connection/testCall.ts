import { createCall } from '../call'
import { createCallState } from '../callState'

/** A call that has a line, without a browser's connection behind it. */
export function callForTest(direction: 'incoming' | 'outgoing' = 'outgoing') {
  const state = createCallState('audio', null, { muted: false, cameraOff: false }, false)
  const accountSession = { generation: 0, accountId: 'anna' }
  const call = createCall({ accountSession, direction, callId: '1', state })
  const peer = Object.assign(new EventTarget(), {
    iceConnectionState: 'new',
    remoteDescription: null,
    setConfiguration() {},
  })

  function reach(iceConnectionState: RTCIceConnectionState) {
    peer.iceConnectionState = iceConnectionState
    peer.dispatchEvent(new Event('iceconnectionstatechange'))
  }
  return { call, state, peer: peer as unknown as RTCPeerConnection, reach }
}

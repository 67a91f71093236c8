import { logger } from '@/server/logger'
import type { Call } from '../call'

/** Best first. The rest stays as the browser has it. */
const PREFERRED_CODECS = { audio: ['opus'], video: ['vp8', 'h264'] } as const

function applyCodecPreferences(peer: RTCPeerConnection) {
  for (const transceiver of peer.getTransceivers()) {
    const kind = transceiver.sender.track?.kind as keyof typeof PREFERRED_CODECS | undefined
    if (!kind) continue
    const rank = ({ mimeType }: RTCRtpCodec) => {
      const place = PREFERRED_CODECS[kind].findIndex(name => mimeType.toLowerCase().includes(name))
      return place < 0 ? PREFERRED_CODECS[kind].length : place
    }
    try {
      const { codecs = [] } = RTCRtpSender.getCapabilities(kind) ?? {}
      transceiver.setCodecPreferences?.([...codecs].sort((a, b) => rank(a) - rank(b)))
    } catch (failure) {
      logger.warn(`Failed to set codec preferences for ${kind}:`, failure)
    }
  }
}

/** A line to the other device, with the own voice and picture on it. It closes with the call. */
export function openPeerConnection({ state, direction, whenOver }: Call, iceServers: RTCIceServer[]) {
  const peer = new RTCPeerConnection({ iceServers, iceTransportPolicy: 'all' })
  whenOver(() => peer.close())

  const { localStream, callType } = state
  for (const track of localStream?.getTracks() ?? []) peer.addTrack(track, localStream!)
  // Without a camera the offer has to ask for the other's picture.
  if (direction === 'outgoing' && callType === 'video' && !localStream?.getVideoTracks().length)
    peer.addTransceiver('video', { direction: 'recvonly' })
  applyCodecPreferences(peer)
  return peer
}

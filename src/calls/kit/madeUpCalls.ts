import type { CallState } from '../callState'

const anna = { id: 'anna', full_name: 'Анна Соколова' }
const long = { id: 'long', full_name: 'Александра Константинопольская-Вознесенская' }

type MadeUp = Partial<CallState> & { shows?: ('remote' | 'local')[] }

const talk = { callStatus: 'connected', callDuration: 134, remoteParty: anna } as const
const film = { ...talk, callType: 'video', remoteVideoAvailable: true, hasMultipleCameras: true } as const

/** Calls as they may stand at any moment, to look at their screens without anybody calling. */
export const madeUpCalls: Record<string, MadeUp> = {
  incoming: { isOffered: true, remoteParty: anna },
  answering: { isOffered: true, remoteParty: anna, callStatus: 'connecting' },
  'incoming-video': { isOffered: true, remoteParty: long, callType: 'video' },
  'incoming-unknown': { isOffered: true },

  dialling: { callStatus: 'ringing' },
  ringing: { callStatus: 'ringing', remoteParty: anna },
  connecting: { callStatus: 'connecting', remoteParty: long },
  talk,
  'talk-long': { ...talk, remoteParty: long, callDuration: 6005, isMuted: true, isSpeakerOn: false },
  'talk-reconnecting': { ...talk, callStatus: 'reconnecting' },
  'talk-phone': {
    ...talk,
    canChooseOutput: true,
    availableAudioOutputs: ['speaker', 'earpiece', 'bluetooth'],
    selectedAudioOutput: 'earpiece',
    confirmedAudioOutput: 'earpiece',
    audioRouteConfirmed: true,
    isSpeakerOn: false,
  },
  'talk-phone-switches': {
    ...talk,
    canChooseOutput: true,
    selectedAudioOutput: 'headphones',
    audioRouteConfirmed: false,
    audioWarningVisible: true,
    remoteAudioHealth: 'no-rtp',
  },
  'talk-silent': { ...talk, audioWarningVisible: true, remoteAudioHealth: 'no-rtp' },

  'video-ringing': {
    ...film,
    callStatus: 'ringing',
    remoteVideoAvailable: false,
    shows: ['local'],
  },
  video: { ...film, shows: ['remote', 'local'] },
  'video-phone': { ...film, canChooseOutput: true, audioRouteConfirmed: true, shows: ['remote', 'local'] },
  'video-long': { ...film, remoteParty: long, callDuration: 6005, isMuted: true, shows: ['remote', 'local'] },
  'video-own-off': { ...film, isCameraOff: true, shows: ['remote'] },
  'video-other-off': { ...film, remoteVideoAvailable: false, isRemoteCameraOff: true, shows: ['local'] },
  'video-one-camera': {
    ...film,
    hasMultipleCameras: false,
    isCameraStarting: true,
    shows: ['remote', 'local'],
  },
  'video-both-off': { ...film, remoteVideoAvailable: false, isRemoteCameraOff: true, isCameraOff: true },
  'video-reconnecting': { ...film, callStatus: 'reconnecting', shows: ['remote', 'local'] },
  'video-silent': {
    ...film,
    audioWarningVisible: true,
    remoteAudioHealth: 'playback-failed',
    shows: ['remote', 'local'],
  },
}

/** A picture as a camera would give it. */
export function streamFromPicture(address: string): MediaStream {
  const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 640 })
  const picture = Object.assign(new Image(), { src: address })
  const pen = canvas.getContext('2d')!
  const draw = () => {
    const scale = Math.max(canvas.width / picture.width, canvas.height / picture.height) || 1
    const [width, height] = [picture.width * scale, picture.height * scale]
    pen.drawImage(picture, (canvas.width - width) / 2, (canvas.height - height) / 2, width, height)
  }
  setInterval(draw, 100)
  return canvas.captureStream(10)
}

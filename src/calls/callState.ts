import { shallowReactive } from 'vue'
import { cameraTrack, isBackCamera } from './camera/localTracks'
import type { CallParty } from './contracts'
import type { CallQuality } from './quality/createCallStatsCollector'
import type { RemoteAudioPlaybackState } from './sounds/remoteAudio'

export type CallType = 'audio' | 'video'

/** "ringing" at the other end. A call that is offered to this person is "idle" until it is answered. */
export type CallStatus = 'idle' | 'ringing' | 'connecting' | 'connected' | 'reconnecting'

/** In the order in which they are shown. */
export const AUDIO_OUTPUTS = ['speaker', 'earpiece', 'bluetooth', 'headphones'] as const
export type AudioOutput = (typeof AUDIO_OUTPUTS)[number]

/** Why the other person can't be heard, or that they can. */
export type RemoteAudioHealth =
  'not-connected' | 'no-rtp' | 'playback-failed' | 'playback-pending' | 'route-unconfirmed' | 'healthy'

interface Preferences {
  default_mic_enabled?: boolean
  default_camera_enabled?: boolean
}

/** Microphone and camera are on, except for who wants it otherwise. */
export const defaultCallMediaPreferences = (user: Preferences | null | undefined) => ({
  muted: user?.default_mic_enabled === false,
  cameraOff: user?.default_camera_enabled === false,
})

/**
 * What the person sees and hears of one call. Each part of the call changes its own lines, and the screen shows them.
 * It goes with the call: the next one begins anew.
 */
export interface CallState {
  callStatus: CallStatus
  /** A call by voice becomes one by video when either camera is turned on. */
  callType: CallType
  remoteParty: CallParty | null
  /** Somebody calls, and this person hasn't answered yet. */
  isOffered: boolean
  /** A way between the two devices has been found at some time. */
  readonly hasConnected: boolean
  /** Whole seconds since then. */
  callDuration: number
  /** Measured every five seconds while the line is open. */
  quality: CallQuality | null

  localStream: MediaStream | null
  remoteStream: MediaStream | null
  isMuted: boolean
  /** It has been unplugged, and there is no other. */
  isMicrophoneLost: boolean
  isCameraOff: boolean
  /** Asked for and not yet seen by the other: the browser may be asking, too. */
  isCameraStarting: boolean
  readonly isBackCamera: boolean
  hasMultipleCameras: boolean
  remoteVideoAvailable: boolean
  isRemoteCameraOff: boolean

  /** Plays the other's voice; it belongs to the screen. */
  remoteAudio: HTMLAudioElement | null
  /** Null until the other's voice arrives. */
  remoteAudioPlaybackState: RemoteAudioPlaybackState | null
  remoteAudioHealth: RemoteAudioHealth | null
  audioWarningVisible: boolean

  /** Phones offer several outputs. Browsers have one, and only turn it on and off. */
  readonly canChooseOutput: boolean
  isSpeakerOn: boolean
  /** Wanted; the phone may still be switching. */
  selectedAudioOutput: AudioOutput
  confirmedAudioOutput: AudioOutput | null
  availableAudioOutputs: readonly AudioOutput[]
  audioRouteConfirmed: boolean
}

export function createCallState(
  callType: CallType,
  remoteParty: CallParty | null,
  { muted, cameraOff }: ReturnType<typeof defaultCallMediaPreferences>,
  canChooseOutput: boolean,
): CallState {
  // Shallow: the browser refuses a proxy of a stream.
  return shallowReactive<CallState>({
    callStatus: 'idle',
    callType,
    remoteParty,
    isOffered: false,
    get hasConnected() {
      return this.callStatus === 'connected' || this.callStatus === 'reconnecting'
    },
    callDuration: 0,
    quality: null,
    localStream: null,
    remoteStream: null,
    isMuted: muted,
    isMicrophoneLost: false,
    isCameraOff: cameraOff,
    isCameraStarting: false,
    get isBackCamera() {
      return isBackCamera(cameraTrack(this))
    },
    hasMultipleCameras: false,
    remoteVideoAvailable: false,
    isRemoteCameraOff: callType === 'audio',
    remoteAudio: null,
    remoteAudioPlaybackState: null,
    remoteAudioHealth: null,
    audioWarningVisible: false,
    canChooseOutput,
    isSpeakerOn: true,
    selectedAudioOutput: 'speaker',
    confirmedAudioOutput: canChooseOutput ? null : 'speaker',
    availableAudioOutputs: ['speaker'],
    audioRouteConfirmed: !canChooseOutput,
  })
}

import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'

/** A call as the phone knows it, and as it tells of it. */
export interface PhoneCall {
  callId: string
  callerId?: string | null
  callerName?: string | null
  callerAvatar?: string | null
  callType?: string | null
}

export interface ReportIncomingCallReply {
  success: boolean
  /** Who rings: the phone, the page, or nobody. */
  owner: 'native' | 'web' | 'none'
  accepted: boolean
  duplicate?: boolean
  reason?: string
}

export interface CallKitReply {
  success?: boolean
  /** Why not, for the program and for people who look for the fault. */
  code?: string
  message?: string
  rejected?: boolean
}

export interface ActiveCall {
  callId: string
  callType: 'audio' | 'video'
  direction: 'outgoing' | 'incoming' | 'active'
}

export interface OutgoingCall {
  calleeId: string
  calleeName?: string | null
  calleeAvatar?: string | null
  callType?: string | null
}

/** What has become of a call on the phone's own screen. */
export interface CallNews extends PhoneCall {
  /** The phone shows the call as taken already. */
  nativeAlreadyAccepted?: boolean
  reason?: string
}

export interface CallScreenEvent extends CallNews {
  action: string
}

interface ByCallId {
  callId: string
}

interface CallKitPlugin {
  addListener(name: 'callAction', hear: (event: CallScreenEvent) => void): Promise<unknown>
  getPendingCallAction(): Promise<CallScreenEvent & { hasPending: boolean }>
  reportIncomingCall(call: PhoneCall): Promise<Partial<ReportIncomingCallReply>>
  startCall(call: OutgoingCall): Promise<CallKitReply>
  startActiveCall(call: ActiveCall): Promise<CallKitReply>
  stopActiveCall(call: ByCallId): Promise<CallKitReply>
  endCall(call: ByCallId): Promise<CallKitReply>
  answerCall(call: ByCallId): Promise<CallKitReply>
  rejectCall(call: ByCallId): Promise<CallKitReply>
  dismissIncomingCall(call: ByCallId): Promise<CallKitReply>
  setMuted(options: { muted: boolean }): Promise<CallKitReply>
  setSpeaker(options: { enabled: boolean }): Promise<CallKitReply>
  checkPermissions(): Promise<Record<string, unknown>>
  requestPermissions(): Promise<Record<string, unknown>>
}

const NAME = 'CallKit'

/** The phone's own screen for calls. Older applications have none. */
export const callScreen = nativePlugin<CallKitPlugin>(NAME)
export const hasCallScreen = () => hasNativePlugin(NAME)

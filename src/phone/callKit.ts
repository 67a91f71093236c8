export interface IncomingCall {
  callId: string
  callerId: string
  callerName: string
  callerAvatar?: string | null
  callType?: string
}

export interface CallPresentation {
  success: boolean
  /** Who rings: the phone, the page, or nobody. */
  owner: 'native' | 'web' | 'none'
  accepted: boolean
  duplicate?: boolean
  reason?: string
}

/** The phone's own screen for calls. There are no calls yet, so it shows none. */
export const callKit = {
  async init() {},
  async reportIncomingCall(_call: IncomingCall): Promise<CallPresentation> {
    return { success: false, owner: 'none', accepted: false }
  },
}

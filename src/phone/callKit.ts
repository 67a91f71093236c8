import { callEach } from '@/lib/callEach'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '@/server/logger'
import { showCallNotification } from './callNotification'
import {
  callScreen as plugin,
  hasCallScreen,
  type ActiveCall,
  type CallKitReply,
  type CallNews,
  type CallScreenEvent,
  type OutgoingCall,
  type PhoneCall,
  type ReportIncomingCallReply,
} from './callScreen'

interface CallEvents {
  incoming: CallNews
  outgoing: OutgoingCall
  answered: CallNews
  rejected: CallNews
  /** `nativeTerminal`: by the phone, not by the page. */
  ended: Partial<CallNews> & { nativeTerminal?: boolean }
  muteChanged: { muted: boolean }
  speakerChanged: { enabled: boolean }
}
type EventName = keyof CallEvents

interface Listener {
  name: EventName
  hear: (told: never) => void
}

/** Has come before anybody listened. */
interface PendingAction {
  type: 'incoming' | 'answered' | 'rejected'
  data: CallNews
}

const RINGS_MS = 30_000
const DONE: CallKitReply = { success: true }
/** A browser asks for microphone and camera itself, when it comes to that. */
const IN_BROWSER = {
  manageCalls: 'granted',
  audio: 'prompt',
  camera: 'prompt',
  bluetooth: 'granted',
  limitedAudioRouting: false,
}
const REFUSED = { success: true, accepted: false, owner: 'none', reason: 'another_call_current' } as const

/**
 * The phone's own screen for calls: it rings like any other call, also while the application is in the background, and
 * the person answers there. Where the phone has none, such as in an older application, the page goes on by itself.
 * Nothing here rejects.
 */
export function createCallKit() {
  const isNative = hasCallScreen()
  const listeners = new Set<Listener>()
  const inTurn = createSerialQueue()
  let currentCall: Partial<PhoneCall & OutgoingCall> | null = null
  let unanswered: ReturnType<typeof setTimeout> | undefined
  let hideNotification: (() => void) | undefined
  let pendingAction: PendingAction | null = null
  let isInitialized = false

  /** What the phone says. Where it has no such screen, the page has done all there is to do. */
  async function ask(operation: () => Promise<CallKitReply>, otherwise?: string): Promise<CallKitReply> {
    if (!isNative) return DONE
    try {
      return await operation()
    } catch (failure) {
      logger.warn('The phone’s screen for calls:', failure)
      const { code, message } = failure as CallKitReply
      return { success: false, code, message: message || otherwise }
    }
  }

  const listenersTo = (name: EventName) => [...listeners].filter(listener => listener.name === name)

  function emit<Name extends EventName>(name: Name, told: CallEvents[Name]) {
    const report = (failure: unknown) => logger.error(`A listener to “${name}” of calls failed:`, failure)
    callEach(listenersTo(name), ({ hear }) => hear(told as never), report)
  }

  function emitOrKeep(type: PendingAction['type'], data: PendingAction['data']) {
    if (listenersTo(type).length) emit(type, data)
    else pendingAction = { type, data }
  }

  function stopRinging() {
    clearTimeout(unanswered)
    hideNotification?.()
  }
  function setCurrent(call: typeof currentCall) {
    stopRinging()
    currentCall = call
  }
  const isCurrent = (callId: string) => currentCall?.callId === callId
  const isAnotherCurrent = (callId: string) => Boolean(currentCall?.callId) && !isCurrent(callId)

  async function present(call: PhoneCall): Promise<Partial<ReportIncomingCallReply>> {
    try {
      if (isNative) return await plugin.reportIncomingCall(call)
    } catch (failure) {
      logger.warn('The phone doesn’t show a call:', failure)
    }
    hideNotification = showCallNotification(call)
    return { success: !isNative, owner: 'web', reason: isNative ? 'native_bridge_failed' : undefined }
  }

  /** The phone may ask for the microphone first, or the page has to wait for its line. */
  function giveTimeToAnswer(callId: string) {
    if (isCurrent(callId)) stopRinging()
  }

  function answerOnPhone(callId: string) {
    giveTimeToAnswer(callId)
    return ask(() => plugin.answerCall({ callId }), 'Unable to answer call')
  }

  async function rejectOnPhone(callId: string) {
    const reply = await ask(() => plugin.rejectCall({ callId }), 'Unable to reject call')
    return { ...reply, rejected: reply.success === true && reply.rejected !== false }
  }

  async function rejectCall(callId = currentCall?.callId ?? '', reason?: string): Promise<CallKitReply> {
    const reply = await rejectOnPhone(callId)
    if (reply.rejected && isCurrent(callId)) {
      const rejected = { ...currentCall, callId, reason }
      setCurrent(null)
      emit('rejected', rejected)
    }
    return reply
  }

  /** What has waited for a listener is over. */
  function forget(callId: string) {
    if (pendingAction?.data.callId === callId) pendingAction = null
    setCurrent(null)
  }

  async function handleCallAction({ action, reason, ...told }: CallScreenEvent) {
    const call = { ...told, callId: told.callId ?? '' }
    const { callId } = call
    if (action === 'INCOMING_CALL') return emitOrKeep('incoming', call)
    if (action === 'ANSWER_CALL' || action === 'CALL_ANSWERED') {
      const { success } = await answerOnPhone(callId)
      if (success !== true || isAnotherCurrent(callId)) return
      setCurrent(call)
      const nativeAlreadyAccepted = call.nativeAlreadyAccepted ?? action === 'CALL_ANSWERED'
      emitOrKeep('answered', { ...call, nativeAlreadyAccepted })
    }
    if (action === 'DECLINE_CALL') {
      const { rejected } = await rejectOnPhone(callId)
      if (!rejected || isAnotherCurrent(callId)) return
      forget(callId)
      emitOrKeep('rejected', call)
    }
    if (action === 'CALL_ENDED' && !isAnotherCurrent(callId)) {
      const ended = { ...currentCall, callId, reason: reason ?? 'ended', nativeTerminal: true }
      const isUnheard = pendingAction?.data.callId === callId && pendingAction.type !== 'incoming'
      forget(callId)
      emit('ended', ended)
      // Nobody has heard yet what the person has done there, and the other must not wait for them.
      if (isUnheard) emitOrKeep('rejected', call)
    }
  }

  /** One after the other: an answer and a refusal of the same call never mix. */
  const enqueueCallAction = (event: CallScreenEvent) => inTurn(() => handleCallAction(event))

  const init = singleFlight(async () => {
    if (isInitialized || !isNative) return
    try {
      await plugin.addListener('callAction', event => void enqueueCallAction(event))
      isInitialized = true
      // The person may have answered before the application was there.
      const { hasPending, ...event } = await plugin.getPendingCallAction()
      if (hasPending) await enqueueCallAction(event)
    } catch (failure) {
      logger.warn('The phone’s screen for calls is not there:', failure)
    }
  })

  return {
    init,

    /** Hands over once what nobody has listened to. */
    getPendingAction() {
      const action = pendingAction
      pendingAction = null
      return action
    },

    async reportIncomingCall(call: PhoneCall): Promise<ReportIncomingCallReply> {
      const { callId, callerId, callerName, callType = 'voice' } = call
      if (!callId?.trim() || isAnotherCurrent(callId)) return REFUSED
      if (!isNative && isCurrent(callId))
        return { success: true, accepted: true, owner: 'none', duplicate: true }

      const reply = await present({ callId, callerId, callerName, callType })
      const accepted = reply.accepted !== false
      if (accepted && !currentCall?.callId) {
        currentCall = call
        unanswered = setTimeout(() => void rejectCall(callId, 'timeout'), RINGS_MS)
        emit('incoming', call)
      }
      return { success: true, owner: 'native', ...reply, accepted }
    },

    async startCall(call: OutgoingCall) {
      setCurrent(call)
      emit('outgoing', call)
      return ask(() => plugin.startCall(call))
    },

    /** Keeps the phone from suspending the application during the call. */
    startActiveCall: (call: ActiveCall) =>
      ask(() => plugin.startActiveCall(call), 'Active call protection failed'),

    stopActiveCall: (callId = '') =>
      ask(() => plugin.stopActiveCall({ callId }), 'Active call cleanup failed'),

    async endCall(callId = currentCall?.callId ?? '') {
      if (!isAnotherCurrent(callId)) {
        const ended = { ...currentCall }
        setCurrent(null)
        emit('ended', ended)
      }
      return ask(() => plugin.endCall({ callId }))
    },

    giveTimeToAnswer,

    async answerCall(callId = currentCall?.callId ?? '', { emitEvent = true } = {}) {
      const reply = await answerOnPhone(callId)
      if (emitEvent && reply.success === true && isCurrent(callId))
        emit('answered', { ...currentCall, callId })
      return reply
    },

    rejectCall: (callId?: string) => rejectCall(callId),

    /** Takes the call off the phone's screen: the caller has given up, or it rings elsewhere. */
    async dismissIncomingCall(callId = currentCall?.callId ?? '') {
      if (isCurrent(callId)) setCurrent(null)
      return ask(() => plugin.dismissIncomingCall({ callId }))
    },

    async setMuted(muted: boolean) {
      return plugin.setMuted({ muted }).catch(() => {
        emit('muteChanged', { muted })
        return DONE
      })
    },
    async setSpeaker(enabled: boolean) {
      return plugin.setSpeaker({ enabled }).catch(() => {
        emit('speakerChanged', { enabled })
        return DONE
      })
    },

    checkPermissions: async () => (isNative ? plugin.checkPermissions().catch(() => ({})) : IN_BROWSER),
    requestPermissions: () => plugin.requestPermissions().catch(() => ({})),

    /** Returns the end of the listening. */
    on<Name extends EventName>(name: Name, hear: (told: CallEvents[Name]) => void) {
      const listener = { name, hear }
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },

    getCurrentCall: () => currentCall,
  }
}

export const callKit = createCallKit()

import { codedError } from '@/lib/codedError'
import { createLifetime, type Lifetime } from '@/lib/createLifetime'
import type { AuthSessionSnapshot } from '@/server/auth/session'
import { wsService } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import type { CallState } from './callState'
import { createMediaRevisionCoordinator } from './camera/createMediaRevisionCoordinator'
import { createVideoTrackAdmission } from './camera/remoteVideo'
import { createCallConnection, type CallConnection } from './connection/connection'
import { createCallSetupCompensator } from './setup/createCallSetupCompensator'
import { endCallOnService, type EndReason } from './setup/endCallOnService'

export type CallDirection = 'incoming' | 'outgoing'

/** The sign-in that a call belongs to. */
export type AccountSession = Omit<AuthSessionSnapshot, 'authToken'>

/**
 * One call, from the press or the ring to its end. It ends once, whoever ends it, and whoever has waited for something
 * asks it. Nothing of a call outlives it except what the service still has to be told.
 */
export interface Call extends Omit<Lifetime, 'end'> {
  /** Counts the calls of this page. */
  readonly generation: number
  readonly accountGeneration: number
  readonly accountId: string | null
  readonly direction: CallDirection
  /** The service's; null until it has created the call. */
  readonly callId: string | null
  readonly state: CallState
  readonly connection: CallConnection
  /** Whether the other's picture may be shown. */
  readonly videoAdmission: ReturnType<typeof createVideoTrackAdmission>
  /** Numbers what both tell each other about their cameras. */
  readonly mediaRevisions: ReturnType<typeof createMediaRevisionCoordinator>
  /** For requests, but not for those that begin, accept, end or report the call: they outlive it. */
  readonly signal: AbortSignal

  /** From now on the service counts on this page. If the call is over already, the service is told so. */
  establish(callId: string): void
  /** Microphone and camera first, then the rest, then the service is told, if there is a reason. */
  end(reason?: EndReason): void
}

export interface NewCall {
  accountSession: AccountSession
  direction: CallDirection
  callId?: string | null
  state: CallState
}

let calls = 0

export function createCall({ accountSession, direction, callId = null, state }: NewCall): Call {
  const lifetime = createLifetime(failure => logger.error('Part of a call outlives it:', failure))
  const service = createCallSetupCompensator({
    endBackendCall: endCallOnService,
    onError: failure => logger.warn('The service has not heard of the end of a call:', failure),
  })
  let reason: EndReason | undefined

  const call: Omit<Call, 'connection'> = {
    ...lifetime,
    get isOver() {
      return lifetime.isOver
    },
    generation: ++calls,
    accountGeneration: accountSession.generation,
    accountId: accountSession.accountId,
    direction,
    state,
    get callId() {
      return callId
    },
    videoAdmission: createVideoTrackAdmission(state.callType),
    mediaRevisions: createMediaRevisionCoordinator({ ownerIdentity: accountSession.accountId }),

    establish(id) {
      callId = id
      service.establish(id)
      if (call.isOver) void service.compensate(reason)
    },
    end(why) {
      if (call.isOver) return
      reason = why
      lifetime.end(codedError('CALL_OVER'))
      // A person decides for all their devices. Where only this one has failed, another may still answer.
      if (callId && why && why !== 'error') service.establish(callId)
      if (why) void service.compensate(why)
      // Whoever has heard nothing any more calls anew at once, and the live connection may be as dead as the line.
      if (why === 'ended' && state.callStatus === 'reconnecting') wsService.renew()
    },
  }
  call.whenOver(() => call.mediaRevisions.release(callId ?? ''))
  return Object.assign(call, { connection: createCallConnection(call as Call) })
}

export const declineIncomingCall = (call: Call) => call.end('rejected')
export const endActiveCall = (call: Call) => call.end('ended')

import type { EndReason } from './endCallOnService'

interface Options {
  callId?: string | null
  /** The service knows the call already. */
  backendEstablished?: boolean
  endBackendCall: (callId: string, reason: EndReason) => Promise<unknown>
  onError?: (failure: unknown) => void
}

/** Tells the service once that a call is over, if it has come to know of the call at all. */
export function createCallSetupCompensator({
  callId = null,
  backendEstablished = false,
  endBackendCall,
  onError = () => {},
}: Options) {
  let isComplete = false
  let compensation: Promise<boolean> | undefined

  async function end(id: string, reason: EndReason) {
    try {
      await endBackendCall(id, reason)
      return true
    } catch (failure) {
      onError(failure)
      return false
    }
  }

  return {
    get callId() {
      return callId
    },
    get backendEstablished() {
      return backendEstablished
    },
    get isComplete() {
      return isComplete
    },
    establish(id: string): boolean {
      if (isComplete || compensation || !id.trim()) return false
      callId = id
      return (backendEstablished = true)
    },
    /** There is nothing more to tell. */
    complete(): boolean {
      if (compensation) return false
      return (isComplete = true)
    },
    async compensate(reason: EndReason = 'error'): Promise<boolean> {
      if (isComplete || !backendEstablished || !callId) return false
      return (compensation ??= end(callId, reason))
    },
  }
}

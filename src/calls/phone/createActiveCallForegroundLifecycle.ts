import { codedError } from '@/lib/codedError'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { pause } from '@/lib/pause'
import type { ActiveCall, CallKitReply } from '@/phone/callScreen'

interface Options {
  startService: (call: ActiveCall) => Promise<CallKitReply>
  stopService: (callId: string) => Promise<CallKitReply>
  onError?: (failure: unknown) => void
  waitForRetry?: (ms: number, signal: AbortSignal) => Promise<unknown>
  startRetryDelaysMs?: readonly number[]
}

const isNotInSightYet = ({ code, message }: CallKitReply) =>
  code === 'activity_not_resumed' || message === 'Call screen must be visible'

const refusal = ({ code = 'CALL_UNPROTECTED', message }: CallKitReply, otherwise: string) =>
  codedError(code, message || otherwise)

/**
 * Keeps the phone from suspending the application during a call. The phone does so only once it shows the application,
 * which takes a moment when the person has answered elsewhere. The next call waits until the one before is off.
 */
export function createActiveCallForegroundLifecycle({
  startService,
  stopService,
  onError = () => {},
  waitForRetry = pause,
  startRetryDelaysMs = [100, 200, 300, 500, 800],
}: Options) {
  const inTurn = createSerialQueue()
  let latest: ActiveCall | null = null

  async function end({ callId }: ActiveCall): Promise<boolean> {
    try {
      const reply = await stopService(callId)
      if (reply.success === false) throw refusal(reply, 'Active call foreground service did not stop')
      return true
    } catch (failure) {
      onError(failure)
      return false
    }
  }

  async function begin(call: ActiveCall, over: AbortSignal): Promise<boolean> {
    for (const delay of [...startRetryDelaysMs, null]) {
      if (over.aborted) return false
      const reply = await startService(call)
      if (over.aborted) {
        await end(call)
        return false
      }
      if (reply.success !== false) return true
      if (delay === null || !isNotInSightYet(reply))
        throw refusal(reply, 'Active call foreground service did not start')
      await waitForRetry(delay, over)
    }
    return false
  }

  return {
    /** Call it again when the call's id or type changes. False when the call is over before it has begun. */
    start(call: ActiveCall, over: AbortSignal): Promise<boolean> {
      latest = call
      return inTurn(() => begin(call, over))
    },
    /** At once, also while the phone is still beginning. */
    async stop(): Promise<boolean> {
      if (!latest) return true
      const ended = end(latest)
      latest = null
      void inTurn(() => ended)
      return ended
    },
  }
}

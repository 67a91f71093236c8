import { createSerialQueue } from '@/lib/createSerialQueue'
import type { Call } from '../call'

interface Target {
  callId: string | null
  ownerReceipt: Call
}

/** What an operation asks after every wait. */
export interface ControlContext {
  readonly callId: string
  readonly isCurrent: () => boolean
}

type Operation<Result> = (context: ControlContext) => Result

/**
 * The controls of the call that is on. What changes the same thing, such as the camera, goes through one lane, where
 * each operation waits for the one before it. Nothing begins any more once the call is over.
 */
export function createActiveCallControlOwner({
  isCallOwnerCurrent,
}: {
  isCallOwnerCurrent: (call: Call, callId: string) => boolean
}) {
  const lanes = new WeakMap<Call, Map<string, ReturnType<typeof createSerialQueue>>>()

  const isCurrent = ({ callId, ownerReceipt }: Target) =>
    callId !== null && isCallOwnerCurrent(ownerReceipt, callId)

  const contextOf = (target: Target): ControlContext => ({
    callId: target.callId!,
    isCurrent: () => isCurrent(target),
  })

  function laneOf(call: Call, name: string) {
    const ofCall = lanes.get(call) ?? new Map()
    lanes.set(call, ofCall)
    const lane = ofCall.get(name) ?? createSerialQueue()
    ofCall.set(name, lane)
    return lane
  }

  return {
    /** At once; false when the call isn't on. */
    perform: <Result>(target: Target, operation: Operation<Result>): Result | false =>
      isCurrent(target) && operation(contextOf(target)),

    /** In its turn; false when the call isn't on any more by then. */
    async enqueue<Result>(
      { lane, ...target }: Target & { lane: string },
      operation: Operation<Promise<Result>>,
    ): Promise<Result | false> {
      if (!isCurrent(target)) return false
      return laneOf(target.ownerReceipt, lane)(() => isCurrent(target) && operation(contextOf(target)))
    },
  }
}

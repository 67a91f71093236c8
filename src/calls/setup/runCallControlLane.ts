import { createSerialQueue } from '@/lib/createSerialQueue'
import type { Call } from '../call'

type Lane = 'video' | 'audio-route'

const lanes = new WeakMap<Call, Partial<Record<Lane, ReturnType<typeof createSerialQueue>>>>()

/** What changes the same thing, such as the camera, waits for the change before it. False once the call is over. */
export async function runCallControlLane<Result>(
  call: Call,
  lane: Lane,
  operation: () => Promise<Result>,
): Promise<Result | false> {
  const ofCall = lanes.get(call) ?? {}
  lanes.set(call, ofCall)
  const inTurn = (ofCall[lane] ??= createSerialQueue())
  return inTurn(async () => !call.isOver && operation())
}

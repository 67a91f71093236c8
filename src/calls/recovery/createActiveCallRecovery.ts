import * as v from 'valibot'
import { anyId, defineContract, object, readable } from '@/lib/defineContract'
import { singleFlight } from '@/lib/singleFlight'
import { fieldsOf } from '@/server/api/replies'
import { Party, readIncomingCall, type IncomingCall } from '../contracts'

const RingingCall = object({
  callId: anyId,
  isIncoming: v.literal(true),
  status: v.literal('ringing'),
  caller: anyId,
  callee: anyId,
  callerInfo: object({ ...Party.entries, id: anyId }),
  type: v.picklist(['audio', 'video']),
  expiresAt: v.number(),
})
const ActiveCallsReply = defineContract(
  'ACTIVE_CALLS_INVALID',
  object({ success: v.literal(true), serverTime: v.number(), calls: readable(RingingCall) }),
)

interface Options {
  captureSession: () => { accountId: string | null }
  canRecover: () => boolean
  fetchCalls: (options: { signal: AbortSignal }) => Promise<unknown>
  /** Whether it rings now. */
  present: (call: IncomingCall, remainingMs: number) => boolean | Promise<boolean>
}

/** Finds a call that rings for this person, but whose announcement was missed. */
export function createActiveCallRecovery({ captureSession, canRecover, fetchCalls, present }: Options) {
  let search = new AbortController()

  const find = singleFlight(async ({ signal }: AbortController) => {
    const { accountId } = captureSession()
    const askedAt = performance.now()
    try {
      const { serverTime, calls } = ActiveCallsReply.read(fieldsOf(await fetchCalls({ signal })))
      const serviceNow = serverTime + performance.now() - askedAt
      const [call, another] = calls.filter(
        ({ callee, caller, callerInfo, expiresAt }) =>
          callee === accountId && callerInfo.id === caller && expiresAt > serviceNow,
      )
      if (!call || another || signal.aborted || !canRecover()) return false
      const { callId, callerInfo: caller, type: callType, expiresAt } = call
      return await present(readIncomingCall({ callId, caller, callType }), expiresAt - serviceNow)
    } catch {
      // The next occasion tries again.
      return false
    }
  })

  return {
    reconcile: (): Promise<boolean> => (canRecover() ? find(search) : Promise.resolve(false)),
    /** What is asked just now is out of date: a call has been announced or has changed, or somebody else signs in. */
    invalidate() {
      search.abort()
      search = new AbortController()
      find.forget()
    },
  }
}

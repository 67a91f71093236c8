import { watch } from 'vue'
import * as v from 'valibot'
import { anyId, defineContract, lenientList, object } from '@/lib/defineContract'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { hasCallScreen } from '@/phone/callScreen'
import { apiService } from '@/server/api/apiService'
import { mergedFields } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService } from '@/server/live/wsService'
import { CallParty, readIncomingCall, type IncomingCall } from './contracts'

const RingingCall = object({
  callId: anyId,
  isIncoming: v.literal(true),
  status: v.literal('ringing'),
  caller: anyId,
  callee: anyId,
  callerInfo: object({ ...CallParty.entries, id: anyId }),
  type: v.picklist(['audio', 'video']),
  expiresAt: v.number(),
})
const ActiveCallsReply = defineContract(
  'ACTIVE_CALLS_INVALID',
  object({ success: v.literal(true), serverTime: v.number(), calls: lenientList(RingingCall) }),
)

interface Recovery {
  captureSession: () => { accountId: string | null }
  canRecover: () => boolean
  fetchCalls: (options: { signal: AbortSignal }) => Promise<unknown>
  /** Whether it rings now. */
  present: (call: IncomingCall, remainingMs: number) => boolean | Promise<boolean>
}

/** Finds a call that rings for this person, but whose announcement was missed. */
export function createActiveCallRecovery({ captureSession, canRecover, fetchCalls, present }: Recovery) {
  let search = new AbortController()

  const find = singleFlight(async ({ signal }: AbortController) => {
    const { accountId } = captureSession()
    const askedAt = performance.now()
    try {
      const { serverTime, calls } = ActiveCallsReply.read(mergedFields(await fetchCalls({ signal })))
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

interface Options {
  isBusy: () => boolean
  /** Whether it rings now, and not longer than that. */
  ring: (call: IncomingCall, lastsMs: number) => Promise<boolean>
}

/** Lets a call ring that began while nobody here could hear of it. Returns the way to look for one now. */
export function useIncomingCallRecovery({ isBusy, ring }: Options) {
  const { reconcile, invalidate } = createActiveCallRecovery({
    captureSession: useAuthStore().captureAuthSession,
    canRecover: () => !document.hidden && !isBusy(),
    fetchCalls: apiService.getActiveCalls,
    present: ring,
  })
  useSocketEvents({
    'call:incoming': invalidate,
    'call:accepted': invalidate,
    'call:ended': invalidate,
    'call:timeout': invalidate,
  })

  // With its own screen for calls a phone hears of them also while the page can't.
  if (!hasCallScreen()) {
    watch(
      () => wsService.isConnected,
      isConnected => isConnected && reconcile(),
      { immediate: true },
    )
    listen(document, 'visibilitychange', reconcile)
  }
  return reconcile
}

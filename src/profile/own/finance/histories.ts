import * as v from 'valibot'
import { classifyCallOutcome, getConversationSeconds, type CallRecord } from '@/chat/calls/callOutcome'
import { defineContract, eitherSpelling, maybe, numeric, object, readable } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Run } from '@/lib/useLatest'
import { accepted } from '@/shell/loading/replies'

const text = maybe(v.string())
const Named = maybe(object({ full_name: text }))

const Calls = defineContract(
  'CALL_HISTORY_INVALID',
  object({
    calls: readable(
      v.looseObject({ id: v.string(), call_type: text, caller_id: text, caller: Named, callee: Named }),
    ),
  }),
)

const Payments = defineContract(
  'PAYMENTS_INVALID',
  object({
    data: readable(
      eitherSpelling({
        id: v.string(),
        help_request_id: text,
        payment_method: text,
        method: text,
        confirmed_at: text,
        from_user_id: text,
        amount: maybe(numeric),
      }),
    ),
  }),
)
export type Payment = ReturnType<typeof Payments.read>['data'][number]

/** The newest calls, each with what became of it. */
export async function fetchCalls(run: Run) {
  const { calls } = Calls.read(accepted(await apiService.getCallHistory(20, run)))
  return calls.map(call => ({
    ...call,
    outcome: classifyCallOutcome(call as CallRecord),
    seconds: getConversationSeconds(call as CallRecord),
  }))
}

export const fetchPayments = async (run: Run) =>
  Payments.read(accepted(await apiService.getUserPayments(10, 0, run))).data.slice(0, 10)

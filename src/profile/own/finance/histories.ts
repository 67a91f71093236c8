import * as v from 'valibot'
import { classifyCallOutcome, getConversationSeconds, type CallRecord } from '@/chat/calls/callOutcome'
import { defineContract, eitherCaseObject, lenient, lenientList, numeric, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Run } from '@/lib/useLatest'
import { readReplyList } from '@/server/api/replies'

const text = lenient(v.string())
const Named = lenient(object({ full_name: text }))

const Calls = defineContract(
  'CALL_HISTORY_INVALID',
  lenientList(v.looseObject({ call_type: text, caller_id: text, caller: Named, callee: Named })),
)

const Payments = defineContract(
  'PAYMENTS_INVALID',
  lenientList(
    eitherCaseObject({
      help_request_id: text,
      payment_method: text,
      method: text,
      confirmed_at: text,
      from_user_id: text,
      amount: lenient(numeric),
    }),
  ),
)
export type PastPayment = ReturnType<typeof Payments.read>[number]

export const readCalls = (reply: unknown) =>
  Calls.read(readReplyList(reply, 'calls')).map(call => ({
    ...call,
    outcome: classifyCallOutcome(call as CallRecord),
    seconds: getConversationSeconds(call as CallRecord),
  }))
export const readPayments = (reply: unknown) => Payments.read(readReplyList(reply, 'payments')).slice(0, 10)

/** The newest calls, each with what became of it. */
export const fetchCalls = async (run: Run) => readCalls(await apiService.getCallHistory(20, run))
export const fetchPayments = async (run: Run) => readPayments(await apiService.getUserPayments(10, 0, run))

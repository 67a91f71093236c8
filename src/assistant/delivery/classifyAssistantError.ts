import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { asRecord } from '@/lib/unknown'

interface Failure {
  code: string
  /** 0 when nobody has answered. */
  status: number
  isCancelled: boolean
}

const named =
  (...codes: string[]) =>
  ({ code }: Failure) =>
    codes.includes(code)
const begins =
  (beginning: string) =>
  ({ code }: Failure) =>
    code.startsWith(beginning)
const answered =
  (wanted: number) =>
  ({ status }: Failure) =>
    status === wanted

/** Why a question has got no answer. The first row that fits counts. */
const KINDS = [
  ['case_changed', named('ASSISTANT_CASE_CHANGED', 'ASSISTANT_CASE_UNAVAILABLE')],
  ['case_consent', named('ASSISTANT_CASE_CONSENT_REQUIRED')],
  ['sensitive_input', named('ASSISTANT_SENSITIVE_INPUT_BLOCKED')],
  ['aborted', ({ isCancelled }: Failure) => isCancelled],
  ['contacts_required', named('ASSISTANT_TOPIC_CONTACTS_REQUIRED')],
  [
    'out_of_scope',
    named('ASSISTANT_TOPIC_OUT_OF_SCOPE', 'ASSISTANT_TOPIC_MIXED_SCOPE', 'ASSISTANT_TOPIC_UNSAFE'),
  ],
  ['quota_exceeded', named('ASSISTANT_DAILY_QUOTA_EXCEEDED')],
  ['unavailable', begins('ASSISTANT_PROJECT_BUDGET_')],
  ['rate_limited', answered(429)],
  [
    'consent_required',
    named(
      'ASSISTANT_CONSENT_REQUIRED',
      'ASSISTANT_NOT_ENABLED',
      'ASSISTANT_AUTHORIZATION_CHANGED',
      'ASSISTANT_AUTHORIZATION_INVALID',
    ),
  ],
  ['entitlement_required', begins('ASSISTANT_ENTITLEMENT_')],
  ['entitlement_required', named('ASSISTANT_GOLD_REQUIRED')],
  ['session_expired', answered(401)],
  [
    'session_expired',
    named(
      'ASSISTANT_SESSION_REVOKED',
      'ASSISTANT_SESSION_CHANGED',
      'ASSISTANT_USER_UNAVAILABLE',
      'API_AUTH_SESSION_STALE',
    ),
  ],
  ['delivery_unknown', named('ASSISTANT_REQUEST_REPLAYED', 'ERR_NETWORK', 'ECONNABORTED', 'ETIMEDOUT')],
  ['not_kept', named('ASSISTANT_DELIVERY_NOT_KEPT')],
  ['delivery_failed', begins('ASSISTANT_DELIVERY_')],
  ['unavailable', named('ASSISTANT_RUNTIME_DISABLED', 'ASSISTANT_PROVIDER_UNAVAILABLE')],
  ['unavailable', ({ status }: Failure) => status >= 500],
  ['text_required', named('ASSISTANT_TURN_TEXT_REQUIRED')],
  ['text_too_long', named('ASSISTANT_TURN_TEXT_TOO_LONG')],
  [
    'invalid',
    named(
      'ASSISTANT_CASE_REFERENCE_INVALID',
      'ASSISTANT_CONTEXT_INVALID',
      'ASSISTANT_CONTENT_TYPE_UNSUPPORTED',
    ),
  ],
  ['invalid', begins('ASSISTANT_TURN_')],
] as const satisfies [string, (failure: Failure) => boolean][]
export type AssistantErrorKind = (typeof KINDS)[number][0] | 'unknown'

export function classifyAssistantError(failure: unknown) {
  const { code: own, data, response } = asRecord(failure)
  const reply = asRecord(asRecord(response).data)
  const codes = [reply.code, asRecord(reply.error).code, asRecord(data).code, own]
  const code = codes.map(readCode).find(Boolean) ?? ''
  const status = statusOf(failure)
  const reasons = { code, status, isCancelled: isCancellationError(failure) }
  const kind: AssistantErrorKind = KINDS.find(([, fits]) => fits(reasons))?.[0] ?? 'unknown'
  return { kind, code, status: status || null }
}

function readCode(code: unknown): string {
  const name = typeof code === 'string' ? code.toUpperCase() : ''
  return /^[A-Z][A-Z0-9_]{2,95}$/.test(name) ? name : ''
}

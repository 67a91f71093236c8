import { AxiosError, CanceledError } from 'axios'
import { expect, it } from 'vitest'
import { codedError } from '@/lib/codedError'
import { classifyAssistantError } from './classifyAssistantError'

const refusal = (status: number, code?: string) =>
  codedError('ERR_BAD_RESPONSE', '', { response: { status, data: { code } } })

it.each([
  ['case_changed', refusal(404, 'ASSISTANT_CASE_UNAVAILABLE')],
  ['case_changed', refusal(409, 'assistant_case_changed')],
  ['case_consent', codedError('ASSISTANT_CASE_CONSENT_REQUIRED')],
  ['sensitive_input', refusal(422, 'ASSISTANT_SENSITIVE_INPUT_BLOCKED')],
  ['aborted', new CanceledError()],
  ['aborted', new DOMException('', 'AbortError')],
  ['contacts_required', refusal(403, 'ASSISTANT_TOPIC_CONTACTS_REQUIRED')],
  ['out_of_scope', refusal(422, 'ASSISTANT_TOPIC_MIXED_SCOPE')],
  ['quota_exceeded', refusal(429, 'ASSISTANT_DAILY_QUOTA_EXCEEDED')],
  ['unavailable', refusal(429, 'ASSISTANT_PROJECT_BUDGET_EXCEEDED')],
  ['rate_limited', refusal(429)],
  ['consent_required', refusal(401, 'ASSISTANT_CONSENT_REQUIRED')],
  ['entitlement_required', refusal(403, 'ASSISTANT_ENTITLEMENT_REQUIRED')],
  ['entitlement_required', refusal(403, 'ASSISTANT_GOLD_REQUIRED')],
  ['session_expired', refusal(401)],
  [
    'consent_required',
    { response: { status: 403, data: { error: { code: 'ASSISTANT_CONSENT_REQUIRED' } } } },
  ],
  ['delivery_unknown', refusal(409, 'ASSISTANT_REQUEST_REPLAYED')],
  ['delivery_unknown', new AxiosError('timeout of 45000ms exceeded', 'ECONNABORTED')],
  ['not_kept', codedError('ASSISTANT_DELIVERY_NOT_KEPT')],
  ['delivery_failed', codedError('ASSISTANT_DELIVERY_SESSION_CHANGED')],
  ['unavailable', refusal(503, 'ASSISTANT_RUNTIME_DISABLED')],
  ['unavailable', refusal(500, 'ASSISTANT_TURN_REQUEST_INVALID')],
  ['unavailable', refusal(502, 'no code')],
  ['text_required', codedError('ASSISTANT_TURN_TEXT_REQUIRED')],
  ['text_too_long', codedError('ASSISTANT_TURN_TEXT_TOO_LONG')],
  ['invalid', refusal(400, 'ASSISTANT_TURN_REQUEST_INVALID')],
  ['unknown', refusal(418)],
  ['unknown', 'nothing'],
])('calls it %s: %o', (kind, failure) => expect(classifyAssistantError(failure).kind).toBe(kind))

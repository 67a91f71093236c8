import * as v from 'valibot'
import { defineContract, object, uuid } from '@/lib/defineContract'

export const CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID = 'CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID'

const PARTS: Partial<Record<string, string>> = { 'data.id': 'REQUEST_ID', 'data.status': 'REQUEST_STATUS' }

const Created = defineContract(
  CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID,
  object({
    success: v.literal(true),
    data: object({ id: v.pipe(v.string(), v.trim(), uuid), status: v.literal('active') }),
  }),
  field => `${CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID}:${PARTS[field ?? ''] ?? 'ENVELOPE'}`,
)

/** Proof that a request exists. Without it nobody knows, and nothing may be sent again by itself. */
export const parseCreateHelpRequestSuccess = (reply: unknown) => ({ requestId: Created.read(reply).data.id })

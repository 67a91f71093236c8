import { codedError } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { HELP_REQUEST_ID_PATTERN } from './helpRequestContract'

export const CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID = 'CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID'

const broken = (part: string) =>
  codedError(
    CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID,
    `${CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID}:${part}`,
  )

/** Proof that a request exists. Without it nobody knows, and nothing may be sent again by itself. */
export function parseCreateHelpRequestSuccess(reply: unknown): { requestId: string } {
  const { success, data } = asRecord(reply)
  const request = asRecord(data)
  if (success !== true || request !== data) throw broken('ENVELOPE')
  const requestId = String(request.id).trim().toLowerCase()
  if (!HELP_REQUEST_ID_PATTERN.test(requestId)) throw broken('REQUEST_ID')
  if (request.status !== 'active') throw broken('REQUEST_STATUS')
  return { requestId }
}

import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object, time, uuid4 } from '@/lib/defineContract'
import { wholeNumberBetween } from './mcpFields'
import { normalizeMcpOperationInput, type McpOperationInput } from './operationInput'

const CODE = 'MCP_OPERATION_REQUEST_INVALID'

const OperationRequest = defineContract(
  CODE,
  object({
    request: v.pipe(
      object({
        request_id: v.string(),
        operation_id: v.string(),
        token_id: v.string(),
        description: v.string(),
        status: v.picklist(['pending', 'approved', 'rejected', 'executing', 'completed', 'unknown']),
        /** Once the operation has run. */
        result: v.exactOptional(object({ operation_id: v.string(), status: wholeNumberBetween(100, 599) })),
        expires_at: time,
        operation_input: v.optional(v.unknown()),
      }),
      v.check(({ operation_id, result }) => !result || result.operation_id === operation_id),
    ),
  }),
)

/** What an agent wants to do, and an administrator decides. A reply without its input leaves the one that was shown. */
export function parseMcpOperationRequest(reply: unknown, id: string, shownInput: McpOperationInput = {}) {
  const { result, operation_input, ...request } = OperationRequest.read(reply).request
  if (request.request_id !== id) throw codedError(CODE)
  return {
    ...request,
    execution_http_status: result?.status ?? null,
    operation_input:
      (operation_input ?? false) === false ? shownInput : normalizeMcpOperationInput(operation_input),
  }
}
export type McpOperationRequest = ReturnType<typeof parseMcpOperationRequest>

/** The request that an address names, as in "/admin/mcp?request=…". */
export const requestIdFromQuery = (named: unknown): string | null => (v.is(uuid4, named) ? named : null)

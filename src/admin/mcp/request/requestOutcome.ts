import type { McpOperationRequest } from '../contracts/operationRequest'

/** Where a request stands, by the name of its text: an operation that has failed is not "completed". */
export function requestOutcome({ status, execution_http_status }: McpOperationRequest) {
  if (status !== 'completed' || execution_http_status === null) return status
  if (execution_http_status >= 400) return 'executionFailed'
  return execution_http_status === 202 ? 'acceptedAsync' : status
}

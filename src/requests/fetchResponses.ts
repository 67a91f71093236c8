import * as v from 'valibot'
import { defineContract, lenientList, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { HelpResponse } from './helpRequest'

const Responses = defineContract(
  'RESPONSES_CONTRACT_INVALID',
  object({ responses: v.nullish(lenientList(HelpResponse), []) }),
)

/** All responses to a request, for its author. */
export const fetchResponses = async (requestId: string, options?: { signal: AbortSignal }) =>
  Responses.read(accepted(await apiService.getResponsesForRequest(requestId, options))).responses

export async function fetchMyResponsesTo(requestId: string, options: { signal: AbortSignal }) {
  const { data } = accepted(await apiService.getMyResponses(null, options))
  const { responses } = Responses.read({ responses: data })
  return responses.filter(({ help_request_id }) => help_request_id === requestId)
}

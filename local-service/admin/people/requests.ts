import * as v from 'valibot'
import { REQUEST_STATUSES } from '../../../src/requests/helpRequest'
import { allow, find, invalid } from '../../refusal'
import { change, newestFirst } from '../../requests/records'
import { checkAmount, description } from '../../requests/requests'
import { callOff, deleteRequest, isOver } from '../../requests/road'
import type { Service } from '../../service'
import type { HelpRequest } from '../../state'
import { adminRequestRecord, pageFields, pageOf } from './records'

const List = v.object({
  ...pageFields,
  search: v.optional(v.string(), ''),
  status: v.optional(v.picklist(REQUEST_STATUSES)),
  problem_type: v.optional(v.string()),
})

const Changes = v.object({
  problem_type: v.optional(v.string()),
  description: v.optional(description),
  amount: v.optional(v.number()),
  status: v.optional(v.picklist(REQUEST_STATUSES)),
})

/** Every request for help there is, whoever has made it. */
export function adminRequests(service: Service) {
  const { admin, state, live } = service
  const operators = admin('user_management')

  operators('GET', '/admin/requests', List, ({ input }) => {
    const { search, status, problem_type } = input
    const words = search.trim().toLowerCase()
    const has = (text: string | null) => Boolean(text?.toLowerCase().includes(words))
    const isMeant = (request: HelpRequest) =>
      (!status || request.status === status) &&
      (!problem_type || request.problem_type === problem_type) &&
      (!words ||
        [request.id, request.address, request.description].some(has) ||
        has(find(state.users, request.user_id).full_name))
    const all = newestFirst(state.requests.values())

    const { rows, pagination } = pageOf(all.filter(isMeant), input)
    const countOf = (status: string) => all.filter(request => request.status === status).length
    const byStatus = Object.fromEntries(REQUEST_STATUSES.map(status => [status, countOf(status)]))
    return {
      requests: rows.map(request => adminRequestRecord(state, request)),
      pagination,
      summary: { total: all.length, byStatus },
    }
  })

  operators('PUT', '/admin/requests/:id', Changes, ({ params, input }) => {
    const request = find(state.requests, params.id)
    const { status = request.status, ...fields } = input
    const isCalledOff = status !== request.status
    allow({ who: true, when: !isCalledOff || (status === 'cancelled' && !isOver(request)) })
    const { problem_type, amount } = fields
    if (problem_type && !state.config.problemTypes.some(({ value }) => value === problem_type)) {
      throw invalid('Проверьте поле problem_type')
    }
    if (amount !== undefined) checkAmount(state.config, amount)

    change(request, fields)
    if (isCalledOff) callOff(service, request)
    // Whoever has it before them goes on with what it says now.
    else live.toAll('helpRequest:statusChanged', { helpRequestId: request.id, status })
    return { request: adminRequestRecord(state, request) }
  })

  operators('DELETE', '/admin/requests/:id', ({ params }) => {
    const request = find(state.requests, params.id)
    deleteRequest(service, request)
    return { requestId: request.id }
  })
}

import * as v from 'valibot'
import { adminRequestRecord, pageFields, pageOf } from '../adminPeople'
import { newestFirst } from '../records'
import { find } from '../refusal'
import type { Service } from '../service'
import { requestStatuses, type HelpRequest } from '../state'

const List = v.object({
  ...pageFields,
  search: v.optional(v.string(), ''),
  status: v.optional(v.picklist(requestStatuses)),
  problem_type: v.optional(v.string()),
})

/** Every request for help there is, whoever has made it. */
export function adminRequests({ admin, state }: Service) {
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
    const byStatus = Object.fromEntries(requestStatuses.map(status => [status, countOf(status)]))
    return {
      requests: rows.map(request => adminRequestRecord(state, request)),
      pagination,
      summary: { total: all.length, byStatus },
    }
  })
}

import * as v from 'valibot'
import { deleteAccount, setAccess } from '../../accounts/accounts'
import { deleteRequest } from '../../requests/road'
import type { Service } from '../../service'

/** As many as a page of the list has. */
const Chosen = v.object({ ids: v.pipe(v.array(v.string()), v.minLength(1), v.maxLength(50)) })

/** What operators do to many people or requests at once. What has gone meanwhile is left out. */
export function adminBulk(service: Service) {
  const { admin, state } = service
  const operators = admin('user_management')

  const chosen = <Entry>(all: Map<string, Entry>, ids: string[]) =>
    [...new Set(ids)].flatMap(id => all.get(id) ?? [])
  // A deleted account has no address any more.
  const people = (ids: string[]) => chosen(state.users, ids).filter(({ email }) => email !== '')

  operators('POST', '/admin/users/bulk/block', Chosen, ({ input }) =>
    people(input.ids).forEach(user => setAccess(service, user, false)),
  )
  operators('POST', '/admin/users/bulk/activate', Chosen, ({ input }) =>
    people(input.ids).forEach(user => setAccess(service, user, true)),
  )
  operators('POST', '/admin/users/bulk/delete', Chosen, ({ input }) => {
    const accounts = people(input.ids)
    accounts.forEach(user => deleteAccount(service, user))
    return { deleted: accounts.length }
  })
  operators('POST', '/admin/requests/bulk/delete', Chosen, ({ input }) => {
    const requests = chosen(state.requests, input.ids)
    requests.forEach(request => deleteRequest(service, request))
    return { deleted: requests.length }
  })
}

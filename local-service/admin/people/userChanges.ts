import * as v from 'valibot'
import { PREMIUM_TIERS } from '../../../src/profile/rewards/premiumRewards'
import { deleteAccount, setAccess } from '../../accounts/accounts'
import { findPerson } from '../../accounts/people'
import type { Service } from '../../service'
import { countVoices, takeBackVoices } from '../system/anchors'
import { adminUserRecord, givePremium } from './records'

const Access = v.object({ is_active: v.boolean() })
const Premium = v.object({
  premium_status: v.nullable(v.picklist(PREMIUM_TIERS)),
  premium_status_expires: v.nullable(v.pipe(v.string(), v.isoDate())),
})

/** What operators do with somebody's account as a whole: access, Premium, deletion, and what it has brought into the map. */
export function adminUserChanges(service: Service) {
  const { admin, state } = service
  const operators = admin('user_management')
  const path = '/admin/users/:id'

  operators('PUT', `${path}/status`, Access, ({ params, input }) => {
    const user = findPerson(state, params.id)
    setAccess(service, user, input.is_active)
    return { user: adminUserRecord(user) }
  })

  operators('PUT', `${path}/premium`, Premium, ({ admin, params, input }) => {
    const user = findPerson(state, params.id)
    givePremium(user, input.premium_status, input.premium_status_expires, admin)
    return { user: adminUserRecord(user) }
  })

  operators('DELETE', path, ({ params }) => deleteAccount(service, findPerson(state, params.id)))

  operators('GET', `${path}/fingerprint-status`, ({ params }) => {
    const { id, hidden } = findPerson(state, params.id)
    const { blocked, rolled_back } = hidden.anchors
    return { blocked, promotedItems: countVoices(state, id), rolledBackItems: rolled_back }
  })
  operators('POST', `${path}/fingerprint-rollback`, ({ params }) => {
    const { id, hidden } = findPerson(state, params.id)
    const removed = takeBackVoices(state, id)
    hidden.anchors = { rolled_back: hidden.anchors.rolled_back + removed, blocked: true }
    return { blocked: true, deletedContributorRows: removed }
  })
  operators('DELETE', `${path}/fingerprint-block`, ({ params }) => {
    findPerson(state, params.id).hidden.anchors.blocked = false
    return { blocked: false }
  })
}

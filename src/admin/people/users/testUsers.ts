import { parse } from 'valibot'
import { effectScope } from 'vue'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { useAdminChanges, type AdminChanges } from '../../frame/useAdminChanges'
import { useAdminList } from '../../frame/useAdminList'
import { AdminUser, parseAdminUserList } from './adminUser'
import type { UserList } from './useUsers'

export const testUser = (id: string, fields: object = {}) =>
  parse(AdminUser, {
    id,
    email: `${id}@kivrel.example`,
    created_at: '2026-01-01',
    is_active: true,
    is_verified: false,
    ...fields,
  })

/** A screen with a page of people; `reply` is what the service says to a change. */
export function runWithUsers<Part>(
  use: (list: UserList, change: AdminChanges) => Part,
  users: AdminUser[],
  reply: object = {},
) {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const counts = { total: users.length, active: users.length, blocked: 0 }
  const list = {
    users,
    summary: { ...counts, premium: { bronze: 0, silver: 0, gold: 0, diamond: 0 } },
    pagination: { total: users.length, page: 1, limit: 50, pages: 1 },
  }
  const service = stubService(answer(200, { success: true, ...list, ...reply }))
  return effectScope().run(() => {
    const list = useAdminList(
      async () => parseAdminUserList(await (await service('')).json()),
      {},
      () => '',
    )
    const change = useAdminChanges(list)
    return { service, list, change, ...use(list, change) }
  })!
}

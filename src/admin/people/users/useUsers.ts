import { computed, ref } from 'vue'
import { isSame } from '@/lib/isSame'
import type { PremiumTier } from '@/profile/rewards/premiumRewards'
import { useChosen } from '@/shell/loading/useChosen'
import { statusText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { parseAdminUserList, type AdminUser } from '../adminUser'
import { textOf, useSearch } from '../useSearch'
import t from './usersTexts'

type Sort = 'created_at' | 'full_name' | 'email' | 'rating'

/** A page of everybody who has an account, and what it is narrowed down by. */
export function useUsers() {
  const { words, forgetWhatWasMeant } = useSearch('focus')
  const status = ref<'active' | 'inactive'>()
  const premium = ref<PremiumTier | 'none'>()
  const sort = ref<Sort>('created_at')

  const list = useAdminList(
    async (page, signal) => {
      const wanted = { search: words.value.trim(), status: status.value, premium: premium.value }
      const given = Object.entries(wanted).filter((entry): entry is [string, string] => Boolean(entry[1]))
      const query = new URLSearchParams([
        ['page', String(page)],
        ['limit', '50'],
        ['sort', sort.value],
        ...given,
      ])
      return parseAdminUserList(await adminRequest(`/admin/users?${query}`, { signal }))
    },
    { chosen: [status, premium, sort], typed: () => words.value },
    () => t('state.invalidResponse'),
    statusText,
  )
  const { chosen, close } = useChosen('focus', id =>
    list.shown.value?.rows.find(user => user.id.toLowerCase() === textOf(id).toLowerCase()),
  )

  const isNarrowed = computed(
    () => Boolean(words.value || status.value || premium.value) || sort.value !== 'created_at',
  )
  function reset() {
    words.value = ''
    status.value = premium.value = undefined
    sort.value = 'created_at'
    forgetWhatWasMeant()
  }
  return { list, words, status, premium, sort, isNarrowed, reset, chosen, close }
}
export type Users = ReturnType<typeof useUsers>
export type UserList = Users['list']

/** The newest that the service knows of somebody, whichever page of the list is shown. */
export async function askForUser(id: string) {
  const query = new URLSearchParams({ page: '1', limit: '50', sort: 'created_at', search: id })
  return parseAdminUserList(await adminRequest(`/admin/users?${query}`)).rows.find(user => user.id === id)
}

/** Whether nobody else has changed it meanwhile. The service itself refuses to change who is gone. */
export const isStill = (user: AdminUser, part: (user: AdminUser) => unknown) => async () => {
  const now = await askForUser(user.id)
  return !now || isSame(part(now), part(user))
}

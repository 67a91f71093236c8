import { ref } from 'vue'
import type { PremiumTier } from '@/profile/rewards/premiumRewards'
import { statusText } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminList } from '../../frame/useAdminList'
import { parseAdminUserList } from '../adminUser'
import t from './usersTexts'

/** A page of everybody who has an account, and what it is narrowed down by. */
export function useUsers() {
  const words = ref('')
  const status = ref<'active' | 'inactive'>()
  const premium = ref<PremiumTier | 'none'>()
  const sort = ref<'created_at' | 'full_name' | 'email' | 'rating'>('created_at')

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
    () => t('state.loadError'),
    statusText,
  )
  return { list, words, status, premium, sort }
}
export type UserList = ReturnType<typeof useUsers>['list']

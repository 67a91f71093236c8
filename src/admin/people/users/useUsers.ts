import { nextTick, toRefs } from 'vue'
import * as v from 'valibot'
import { joinDigits, withoutPhonePrefix } from '@/accounts/entry/identity'
import { PREMIUM_TIERS } from '@/profile/rewards/premiumRewards'
import { useChosen } from '@/shell/loading/useChosen'
import { failureTextByStatus } from '../../frame/adminFailures'
import { isSame } from '../../frame/isSame'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, textFilter, useFilters, useSearchWords } from '../../frame/useFilters'
import { fetchUsers, type AdminUser } from './adminUser'
import t from './usersTexts'

export const USER_SORTS = ['created_at', 'full_name', 'email', 'rating'] as const

const Filters = v.object({
  /** Other screens lead to one person by it and `focus`. */
  search: textFilter,
  status: choiceFilter(['', 'active', 'inactive']),
  premium: choiceFilter(['', 'none', ...PREMIUM_TIERS]),
  sort: choiceFilter(USER_SORTS),
  page: pageFilter,
})

/** Phone numbers are noted in many ways, also without their beginning, or only their end. */
function searchedFor(words: string): string {
  const digits = withoutPhonePrefix(joinDigits(words))
  return /^\+?\d{4,12}$/.test(digits) ? digits : words
}

/** A page of everybody who has an account, and what it is narrowed down by. */
export function useUsers() {
  const { filters, isNarrowed, reset: showAll } = useFilters(Filters)
  const { status, premium, sort, page } = toRefs(filters)
  const words = useSearchWords(filters)

  const list = useAdminList(
    (page, signal) => {
      filters.search = words.value.trim()
      return fetchUsers({ ...filters, search: searchedFor(filters.search), page }, { signal })
    },
    { chosen: [status, premium, sort], typed: () => words.value, page },
    () => t('state.invalidResponse'),
    failureTextByStatus,
  )
  const { chosen, wayTo, close } = useChosen('focus', id =>
    list.shown.value?.rows.find(user => user.id.toLowerCase() === String(id).trim().toLowerCase()),
  )

  async function reset() {
    words.value = ''
    showAll()
    // The address takes one change after the other.
    await nextTick()
    if (chosen.value) close()
  }
  return { list, words, status, premium, sort, isNarrowed, reset, chosen, wayTo, close }
}
export type UsersState = ReturnType<typeof useUsers>
export type UserList = UsersState['list']

export const userEndpoint = ({ id }: AdminUser) => `/admin/users/${encodeURIComponent(id)}`

/** The newest that the service knows of somebody, whichever page of the list is shown. */
export async function fetchUser(id: string) {
  const { rows } = await fetchUsers({ page: 1, search: id })
  return rows.find(user => user.id === id)
}

/** For `holds`: whether nobody else has changed this part meanwhile. The service itself refuses to change who is gone. */
export const createUnchangedCheck = (user: AdminUser, part: (user: AdminUser) => unknown) => async () => {
  const now = await fetchUser(user.id)
  return !now || isSame(part(now), part(user))
}

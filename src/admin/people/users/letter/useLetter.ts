import { ref } from 'vue'
import type { AdminChanges } from '../../../frame/useAdminChange'
import type { AdminUser } from '../../adminUser'
import type { UserList } from '../useUsers'

/** A letter to one person, to the page of the list that is shown, or to everybody. */
export function useLetter(_list: UserList, _change: AdminChanges) {
  const isOpen = ref(false)
  return {
    isOpen,
    /** Begins a letter to somebody, or to everybody. */
    write(_user?: AdminUser) {},
    close() {},
  }
}
export type Letter = ReturnType<typeof useLetter>

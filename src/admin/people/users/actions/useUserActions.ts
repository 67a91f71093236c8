import type { PremiumTier } from '@/profile/rewards/premiumRewards'
import type { AdminChanges } from '../../../frame/useAdminChange'
import type { AdminUser } from '../../adminUser'
import type { UserList } from '../useUsers'

/** What is asked about first: somebody's access, their Premium, and their deletion. */
export function useUserActions(_list: UserList, _change: AdminChanges) {
  return {
    /** Blocks whoever has access, and lets in whoever is blocked. */
    changeAccess(_user: AdminUser) {},
    changePremium(_user: AdminUser, _tier: PremiumTier | null) {},
    remove(_user: AdminUser) {},
  }
}

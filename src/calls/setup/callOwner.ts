import { useAuthStore } from '@/server/auth/authStore'
import { createCallEstablishmentOwner } from './createCallEstablishmentOwner'

/** Who has the page's one call. */
export const callOwner = createCallEstablishmentOwner({
  // The id of the account may become known only after its sign-in.
  isAccountSessionCurrent({ generation, accountId }) {
    const now = useAuthStore().captureAuthSession()
    const isSameAccount = !accountId || !now.accountId || now.accountId === accountId
    return now.generation === generation && isSameAccount
  },
})

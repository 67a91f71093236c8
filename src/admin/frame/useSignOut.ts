import { useRouter } from 'vue-router'
import { useToast } from '@/shell/toasts/useToast'
import { adminProfile, logoutAdminSession } from '../access/adminSession'
import { signOutTexts } from './frameTexts'

const SIGN_IN = '/admin/login'

/** Signs out here at once. That the service hasn't confirmed it is said where people are by then. */
export function useSignOut() {
  const router = useRouter()
  const toast = useToast()
  return async function signOut() {
    const ended = logoutAdminSession()
    await router.push(SIGN_IN).catch(() => {})
    const { kind } = await ended
    if (kind !== 'unconfirmed' || adminProfile.value) return
    if (router.currentRoute.value.path !== SIGN_IN) toast.answer('warning', signOutTexts('logoutUnconfirmed'))
    else void router.replace({ path: SIGN_IN, query: { logout: 'unconfirmed' } })
  }
}

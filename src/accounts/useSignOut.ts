import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { defineTexts } from '@/lib/texts'
import { useAuthStore } from '@/server/auth/authStore'
import type { SignOutOptions } from '@/server/auth/signOut'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useToast } from '@/shell/toasts/useToast'

const t = defineTexts('navigation', {
  signOutFailed: ['Не удалось выйти. Попробуйте ещё раз', 'We couldn’t sign you out. Please try again'],
})

/** Signs out, and says so when something of the sign-in may live on. */
export function useSignOut() {
  const auth = useAuthStore()
  const toast = useToast()
  const router = useRouter()
  const isSigningOut = ref(false)

  async function signOut(options?: SignOutOptions) {
    isSigningOut.value = true
    try {
      await auth.logout(options)
    } catch (error) {
      const say = auth.isAuthenticated ? toast.error : toast.warning
      say(userFacingError(error, t('signOutFailed')))
    } finally {
      isSigningOut.value = false
    }
  }

  /** The person is out at once; what is left to do may take a while. */
  function leave() {
    void signOut()
    if (!auth.isAuthenticated) void router.replace('/login')
  }

  return { isSigningOut, signOut, leave }
}

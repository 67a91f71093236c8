import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { safeReturnPath } from '@/server/auth/returnPath'

/** Where somebody wanted to go before they had to sign in. It goes along from one account page to the next. */
export function useReturnPath() {
  const route = useRoute()
  const returnPath = computed(() => safeReturnPath(route.query.redirect))
  return {
    returnPath,
    afterSignIn: computed(() => returnPath.value ?? '/dashboard'),
    query: computed(() => (returnPath.value ? { redirect: returnPath.value } : {})),
  }
}

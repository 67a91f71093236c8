import { computed } from 'vue'
import { getStoredUser } from '@/server/auth/authStorage'
import { useAuthStore } from '@/server/auth/authStore'

/** Who is signed in. While the service is asked, the device knows it. */
export function useKnownUser() {
  const auth = useAuthStore()
  return computed(() => auth.user ?? getStoredUser())
}

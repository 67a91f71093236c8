import { computed } from 'vue'
import { getStoredUser } from './authStorage'
import { useAuthStore } from './authStore'

/** Who is signed in. While the service is asked, the device knows it. */
export function useKnownUser() {
  const auth = useAuthStore()
  return computed(() => auth.user ?? getStoredUser())
}

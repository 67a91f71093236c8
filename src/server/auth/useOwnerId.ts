import { computed } from 'vue'
import { useAuthStore } from './authStore'
import { readTokenUserId } from './tokens'

/** The id of whoever is signed in. On a bad line the service takes long to say it; the token knows at once. */
export function useOwnerId() {
  const auth = useAuthStore()
  return computed(() => auth.user?.id ?? readTokenUserId(auth.token))
}

import { computed, shallowRef } from 'vue'
import { useAuthStore } from '@/server/auth/authStore'
import { readTokenUserId } from '@/server/auth/tokens'

/** Whose header this is. On a bad line the service takes long to say it; the token knows at once. */
export function useOwnerId() {
  const auth = useAuthStore()
  return computed(() => auth.user?.id ?? readTokenUserId(auth.token))
}

/**
 * What the header knows of an account. Coming back from a page without one, it begins with what it knew, and another
 * account with nothing.
 */
export function keptForAccount<Known>(nothing: Known) {
  const kept = shallowRef<{ ownerId?: string | null; known: Known }>({ known: nothing })

  return function useKept() {
    const ownerId = useOwnerId()
    return computed({
      get: () => (kept.value.ownerId === ownerId.value ? kept.value.known : nothing),
      set: known => (kept.value = { ownerId: ownerId.value, known }),
    })
  }
}

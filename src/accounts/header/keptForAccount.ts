import { computed, shallowRef } from 'vue'
import { useAuthStore } from '@/server/auth/authStore'

/**
 * What the header knows of an account. Every screen has a header of its own: the next one begins with what the last
 * one knew, and another account with nothing.
 */
export function keptForAccount<Known>(nothing: Known) {
  const kept = shallowRef<{ ownerId?: string; known: Known }>({ known: nothing })

  return function useKept() {
    const auth = useAuthStore()
    return computed({
      get: () => (kept.value.ownerId === auth.user?.id ? kept.value.known : nothing),
      set: known => (kept.value = { ownerId: auth.user?.id, known }),
    })
  }
}

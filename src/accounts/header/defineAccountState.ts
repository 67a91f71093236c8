import { computed, shallowRef } from 'vue'
import { useOwnerId } from '@/server/auth/useOwnerId'

/**
 * What the header knows of an account. Coming back from a page without one, it begins with what it knew, and another
 * account with nothing.
 */
export function defineAccountState<Known>(nothing: Known) {
  const kept = shallowRef<{ ownerId?: string | null; known: Known }>({ known: nothing })

  return function useKept() {
    const ownerId = useOwnerId()
    return computed({
      get: () => (kept.value.ownerId === ownerId.value ? kept.value.known : nothing),
      set: known => (kept.value = { ownerId: ownerId.value, known }),
    })
  }
}

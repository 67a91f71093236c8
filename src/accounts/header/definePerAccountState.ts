import { computed, shallowRef } from 'vue'
import { useOwnerId } from '@/server/auth/useOwnerId'

/** Defines a composable for a value that outlives its component; with another account it starts as `nothing`. */
export function definePerAccountState<Known>(nothing: Known) {
  const kept = shallowRef<{ ownerId?: string | null; known: Known }>({ known: nothing })

  return function useKept() {
    const ownerId = useOwnerId()
    return computed({
      get: () => (kept.value.ownerId === ownerId.value ? kept.value.known : nothing),
      set: known => (kept.value = { ownerId: ownerId.value, known }),
    })
  }
}

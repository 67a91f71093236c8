import { reactive, watch } from 'vue'
import { keptText } from '@/lib/keptText'
import { asRecord, parseJson } from '@/lib/unknown'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'

/** Whoever calls for help later than that has another trouble, and no longer waits for an offer from before. */
const KEPT_MS = 3_600_000

/**
 * What somebody has begun to fill in. It waits there while they look at other things, and when their phone loads the page
 * anew, as it does by a finger that pulls the page down.
 */
export function useKeptForm<Form extends object>(name: string, empty: Form) {
  const kept = keptText(`${STORE_PERSISTENCE_PREFIX}${name}:${useOwnerId().value}:`)
  const { keptAt, ...words } = asRecord(parseJson(kept.value))
  const isFresh = Math.abs(Date.now() - Number(keptAt)) < KEPT_MS
  const form = reactive({ ...empty, ...(isFresh && words) }) as Form
  const endKeeping = watch(form, () => (kept.value = JSON.stringify({ ...form, keptAt: Date.now() })))

  /** It has been sent or given up; what the screen still shows of it isn't kept any more. */
  function forget() {
    endKeeping()
    kept.value = ''
  }
  return { form, forget }
}

import { reactive, watch } from 'vue'
import { keptText } from '@/lib/keptText'
import { asRecord, parseJson } from '@/lib/unknown'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import type { RequestForm } from './requestSteps'

/** Whoever calls for help later than that has another trouble. */
const KEPT_MS = 3_600_000
/** Roubles, until it is known what help with the trouble costs. */
export const USUAL_AMOUNT = 500

/**
 * What somebody has begun to fill in. It waits there while they look at other things, and when their phone loads the page
 * anew, as it does by a finger that pulls the page down.
 */
export function useKeptForm() {
  const kept = keptText(`${STORE_PERSISTENCE_PREFIX}request:${useOwnerId().value}:`)
  const { keptAt, ...words } = asRecord(parseJson(kept.value))
  const form = reactive<RequestForm>({
    problemType: '',
    description: '',
    offered: '',
    amount: USUAL_AMOUNT,
    isAmountChosen: false,
    ...(Math.abs(Date.now() - Number(keptAt)) < KEPT_MS && words),
  })
  const endKeeping = watch(form, () => (kept.value = JSON.stringify({ ...form, keptAt: Date.now() })))

  /** It has been sent or given up; what the screen still shows of it isn't kept any more. */
  function forget() {
    endKeeping()
    kept.value = ''
  }
  return { form, forget }
}

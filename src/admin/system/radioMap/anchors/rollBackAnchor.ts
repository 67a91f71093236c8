import type { Ref } from 'vue'
import { statusOf } from '@/server/api/requestErrors'
import type { useLoad } from '@/shell/loading/useLoad'
import { adminRequest, type AdminRequestOptions } from '../../../frame/adminRequest'
import { fingerprintKey, isSameAnchor, type RadioAnchor } from '../radioAnchors'

/** Deletes an anchor; false when it was gone already, such as by an attempt of which the reply was lost. */
export async function rollBackAnchor(anchor: RadioAnchor, how?: AdminRequestOptions): Promise<boolean> {
  const body = { modality: anchor.type, fingerprintKey: fingerprintKey(anchor) }
  try {
    await adminRequest('/admin/fingerprints/rollback', { ...how, method: 'POST', body })
    return true
  } catch (failure) {
    if (statusOf(failure) === 404) return false
    throw failure
  }
}

/** After a lost reply: whether a list that had it has it no more, loaded anew. */
export async function checkAnchorGone(
  { content, state, load }: ReturnType<typeof useLoad<RadioAnchor[]>>,
  anchor: RadioAnchor,
): Promise<boolean> {
  const isListed = () => Boolean(content.value?.some(other => isSameAnchor(other, anchor)))
  const wasListed = isListed()
  if (wasListed) await load()
  return wasListed && state.value === 'ready' && !isListed()
}

export function removeAnchorFromList<Anchor extends RadioAnchor>(
  { content }: { content: Ref<Anchor[] | null> },
  anchor: RadioAnchor,
) {
  content.value = content.value?.filter(other => !isSameAnchor(other, anchor)) ?? null
}

import { statusOf } from '@/server/api/requestErrors'
import { adminRequest } from '../../../frame/adminRequest'
import { anchorKey, type RadioAnchor } from '../radioAnchors'

/** Deletes an anchor; false when it was gone already, such as by an attempt of which the reply was lost. */
export async function rollBackAnchor(anchor: RadioAnchor): Promise<boolean> {
  const body = { modality: anchor.type, fingerprintKey: anchorKey(anchor) }
  try {
    await adminRequest('/admin/fingerprints/rollback', { method: 'POST', body })
    return true
  } catch (failure) {
    if (statusOf(failure) === 404) return false
    throw failure
  }
}

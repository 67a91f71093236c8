import { codedError } from '@/lib/codedError'
import {
  clearAssistantDeliveryPrivacyFence,
  purgeAssistantDeliveryPlaintext,
} from '@/server/device/assistantDeliveries'
import { computeAssistantSessionDigest, requireCurrentSession } from './deliverySession'

/**
 * Wipes the answers that are kept for this sign-in, and lets no new ones in until `clearPrivacyFence` is called with the id
 * that this returns.
 */
export async function purgePlaintext(ownerUserId: string): Promise<string> {
  const session = await computeAssistantSessionDigest(ownerUserId)
  const { privacyOperationId } = await purgeAssistantDeliveryPlaintext(session)
  requireCurrentSession(session)
  return privacyOperationId
}

export async function clearPrivacyFence(ownerUserId: string, privacyOperationId: string) {
  const session = await computeAssistantSessionDigest(ownerUserId)
  const isCleared = await clearAssistantDeliveryPrivacyFence({ ...session, privacyOperationId })
  requireCurrentSession(session)
  if (!isCleared) throw codedError('ASSISTANT_DELIVERY_PRIVACY_FENCED')
}

/** Wipes what is kept, and lets new answers in again. */
export async function wipeAnswers(ownerUserId: string) {
  await clearPrivacyFence(ownerUserId, await purgePlaintext(ownerUserId))
}

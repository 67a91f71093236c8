import { hasCode } from '@/lib/codedError'
import { apiService } from '@/server/api/apiService'
import { acceptEnvelope } from '../delivery/deliveryClient'
import { clearPrivacyFence, purgePlaintext } from '../delivery/wiping'
import { parseAssistantStatus } from '../settings/assistantStatus'

/**
 * Keeps an answer that has arrived. It counts, so it must not be lost to a wiping that was never finished, such as by a
 * page that was closed: where the service still allows answers, that is done now.
 */
export async function storeAnswer(ownerUserId: string, envelope: unknown) {
  try {
    return await acceptEnvelope(ownerUserId, envelope)
  } catch (failure) {
    if (!hasCode(failure, 'ASSISTANT_DELIVERY_PRIVACY_FENCED')) throw failure
    const { authorized } = parseAssistantStatus(await apiService.getAssistantStatus())
    if (!authorized.assistantEnabled) throw failure
    await clearPrivacyFence(ownerUserId, await purgePlaintext(ownerUserId))
    return acceptEnvelope(ownerUserId, envelope)
  }
}

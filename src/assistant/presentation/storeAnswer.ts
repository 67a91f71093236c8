import { hasCode } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { acceptEnvelope } from '../delivery/deliveryClient'
import { wipeAnswers } from '../delivery/wiping'
import { parseAssistantStatus } from '../settings/assistantStatus'

/**
 * Keeps an answer that has arrived. It counts, so it must not be lost to a wiping that was never finished, such as by a
 * page that was closed: where the service still allows answers, that is done now. A wiping that has ended the question is
 * on its way, and isn't touched.
 */
export async function storeAnswer(ownerUserId: string, envelope: unknown, question: Run) {
  try {
    return await acceptEnvelope(ownerUserId, envelope)
  } catch (failure) {
    if (!hasCode(failure, 'ASSISTANT_DELIVERY_PRIVACY_FENCED')) throw failure
    const { authorized } = parseAssistantStatus(await apiService.getAssistantStatus())
    if (!authorized.assistantEnabled || !question.current) throw failure
    await wipeAnswers(ownerUserId)
    return acceptEnvelope(ownerUserId, envelope)
  }
}

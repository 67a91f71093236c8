import { asRecord } from '@/lib/unknown'
import { statusOf } from '@/server/api/requestErrors'
import { failureText } from '@/shell/loading/replies'
import t from './friendsTexts'

/** Why a step between friends has failed. What is gone without a word was handled elsewhere. */
export function friendActionErrorMessage(failure: unknown, fallback: string): string {
  const { message, error } = asRecord(asRecord(asRecord(failure).response).data)
  return statusOf(failure) === 404 && !message && !error
    ? t('requestAlreadyHandled')
    : failureText(failure, fallback)
}

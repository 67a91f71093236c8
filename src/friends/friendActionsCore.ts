import { reactive } from 'vue'
import { asRecord } from '@/lib/unknown'
import { statusOf } from '@/server/api/requestErrors'
import { failureText } from '@/shell/errorTexts/failureText'
import t from './friendsTexts'

/** What somebody has set going, by its ids: each thing once at a time. Buttons follow it by themselves. */
export function createPendingActionSet() {
  const ids = reactive(new Set<string>())
  return {
    /** False while the same is under way already. */
    begin: (id: string) => !ids.has(id) && Boolean(ids.add(id)),
    end: (id: string) => ids.delete(id),
    isPending: (id: string) => ids.has(id),
  }
}

/** Why a step between friends has failed. What is gone without a word was handled elsewhere. */
export function friendActionErrorMessage(failure: unknown, fallback: string): string {
  const { message, error } = asRecord(asRecord(asRecord(failure).response).data)
  return statusOf(failure) === 404 && !message && !error
    ? t('requestAlreadyHandled')
    : failureText(failure, fallback)
}

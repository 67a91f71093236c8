import { hasCode } from '@/lib/codedError'
import { JOURNAL_FULL } from '@/server/device/adminAssistantTurns'
import { defineErrorKeys } from '../frame/adminFailures'
import { CONTRACT_INVALID } from './assistantContracts'
import t from './assistantTexts'

const usualKey = defineErrorKeys()

/** A question can fail in more ways than there are words for, such as for want of memory on the device. */
export function adminAssistantErrorKey(failure: unknown) {
  if (hasCode(failure, JOURNAL_FULL)) return 'error.rateLimited'
  const key = usualKey(failure)
  return key === 'error.invalidResponse' && !hasCode(failure, CONTRACT_INVALID) ? 'error.generic' : key
}

export const adminAssistantErrorText = (failure: unknown) => t(adminAssistantErrorKey(failure))

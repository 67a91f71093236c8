import { expect, it } from 'vitest'
import { codedError } from '@/lib/codedError'
import { JOURNAL_FULL } from '@/server/device/adminAssistantTurns'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminAssistantErrorKey } from './adminAssistantErrorKey'
import { CONTRACT_INVALID } from './assistantContracts'

it.each([
  ['a refusal', createHttpError(403), 'forbidden'],
  ['too many questions for the service', createHttpError(429), 'rateLimited'],
  ['too many questions for the device', codedError(JOURNAL_FULL), 'rateLimited'],
  ['a lost reply', codedError('ERR_NETWORK'), 'network'],
  ['designs that make no sense', codedError(CONTRACT_INVALID), 'invalidResponse'],
  ['a device without memory', new Error('IndexedDB open timed out'), 'generic'],
])('has words for %s', (_, failure, words) => expect(adminAssistantErrorKey(failure)).toBe(`error.${words}`))

import { asRecord } from '@/lib/unknown'
import { asFailure, isText } from './failure'

/** The first words about the failure that are meant for people, else the fallback. */
export function userFacingError(error: unknown, fallback: string): string {
  const { response, userMessage, message } = asFailure(error)
  const body = asRecord(response?.data)
  const ownWords = isText(message) && /[а-яё]/i.test(message) ? message : null
  return [body.message, body.error, userMessage, ownWords].find(isText) ?? fallback
}

import { codedError } from '@/lib/codedError'
import { asRecord, isRecord } from '@/lib/unknown'
import { accepted, placesIn, recordsIn } from '@/server/api/replies'
import { isNetworkError, statusOf } from '@/server/api/requestErrors'
import { apiErrorMessage } from '../errorTexts/apiErrorMessage'

/*
 * Contracts describe the content of a reply alone, and get it here, wherever a server has put it and under whichever name
 * of its own.
 */

export { accepted }

/** The record that an accepted reply brings: under the first of these names that it has, else the innermost one. */
export function contentOf(reply: unknown, ...names: string[]): Record<string, unknown> {
  const records = recordsIn(accepted(reply))
  const named = names.flatMap(name => records.map(record => record[name]))
  return named.find(isRecord) ?? records.at(-1)!
}

/** The list that an accepted reply brings, itself or under one of these names; undefined without any. */
export function listOf(reply: unknown, ...names: string[]): unknown[] | undefined {
  accepted(reply)
  return placesIn(reply)
    .flatMap(place => [place, ...names.map(name => asRecord(place)[name])])
    .find(Array.isArray)
}

/** All fields of an accepted reply, for content of which a part stands in `data` and the rest around it. */
export const fieldsOf = (reply: unknown): Record<string, unknown> =>
  Object.assign({}, ...recordsIn(accepted(reply)))

/** The same for steps that have only happened once the service says so, itself or in its `data`: no word is no yes. */
export function acknowledged(reply: unknown) {
  const fields = fieldsOf(reply)
  if (!recordsIn(reply).some(({ success }) => success === true)) {
    const response = { status: 200, data: { error: fields.error } }
    throw codedError('UNCONFIRMED', 'The service has not confirmed it', { response })
  }
  return fields
}

/** The reply for a contract that also demands its `success`: one without any holds all of that in its `data`. */
export const envelopeOf = (reply: unknown): unknown =>
  'success' in asRecord(reply) ? reply : asRecord(reply).data

/** The code by which the service tells why it has refused, in capitals; empty without one. */
export const refusalCode = (failure: unknown): string =>
  String(asRecord(asRecord(asRecord(failure).response).data).code || '')
    .trim()
    .toUpperCase()

/** For uploads whose own text says no more than that they have failed: a file that is too large will do so again. */
export const uploadFailureText = (failure: unknown, text: string): string =>
  statusOf(failure) === 413 ? apiErrorMessage(failure) : text

/** What to tell people: why the service refused or could not be reached; for a reply that makes no sense the fallback. */
export const failureText = (failure: unknown, fallback: string): string =>
  statusOf(failure) || isNetworkError(failure) ? apiErrorMessage(failure, fallback) : fallback

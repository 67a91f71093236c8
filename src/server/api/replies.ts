import { codedError } from '@/lib/codedError'
import { asRecord, isRecord } from '@/lib/unknown'

/*
 * Servers wrap the same content differently: it may be the reply itself, stand in its `data`, or once more in the `data`
 * in there, and at each of these places under a name of its own. Contracts describe the content alone, and get it here.
 */

/** Where the content may stand, from the outside to the inside. */
function placesIn(reply: unknown): unknown[] {
  const { data } = asRecord(reply)
  return [reply, data, asRecord(data).data]
}
/** The reply, its `data` and the `data` in there, in this order, as far as they are records. */
export const replyAndNestedData = (reply: unknown) => placesIn(reply).filter(isRecord)

/** The part of a reply that says no. */
export const refusalIn = (reply: unknown) =>
  replyAndNestedData(reply).find(({ success }) => success === false)

/** A reply that says no is a failure, with the words of the service. Whether it says yes or nothing is the same. */
export function accepted(reply: unknown) {
  const refusal = refusalIn(reply)
  if (refusal) throw codedError('REFUSED', undefined, { response: { status: 200, data: refusal } })
  return asRecord(reply)
}

/** The record that an accepted reply brings: under the first of these names that it has, else the innermost one. */
export function readReplyContent(reply: unknown, ...names: string[]): Record<string, unknown> {
  const records = replyAndNestedData(accepted(reply))
  const named = names.flatMap(name => records.map(record => record[name]))
  return named.find(isRecord) ?? records.at(-1)!
}

/** The list that an accepted reply brings, itself or under one of these names; undefined without any. */
export function readReplyList(reply: unknown, ...names: string[]): unknown[] | undefined {
  accepted(reply)
  return placesIn(reply)
    .flatMap(place => [place, ...names.map(name => asRecord(place)[name])])
    .find(Array.isArray)
}

/** All fields of an accepted reply, for content of which a part stands in `data` and the rest around it. */
export const mergedFields = (reply: unknown): Record<string, unknown> =>
  Object.assign({}, ...replyAndNestedData(accepted(reply)))

/**
 * All fields of a reply that says `success: true`, itself or in its `data`. Any other throws: this is for steps that
 * have only happened once the service says so.
 */
export function acknowledged(reply: unknown) {
  const fields = mergedFields(reply)
  if (!replyAndNestedData(reply).some(({ success }) => success === true)) {
    const response = { status: 200, data: { error: fields.error } }
    throw codedError('UNCONFIRMED', 'The service has not confirmed it', { response })
  }
  return fields
}

/** The level of a reply that carries `success`, for contracts that demand it: the reply itself, else its `data`. */
export const envelopeOf = (reply: unknown): unknown =>
  'success' in asRecord(reply) ? reply : asRecord(reply).data

import { codedError } from '@/lib/codedError'
import { asRecord, isRecord } from '@/lib/unknown'

/**
 * Servers wrap the same content differently: it may be the reply itself, stand in its `data`, or once more in the `data`
 * in there. These are the places, from the outside to the inside.
 */
export function placesIn(reply: unknown): unknown[] {
  const { data } = asRecord(reply)
  return [reply, data, asRecord(data).data]
}
/** The records among them. */
export const recordsIn = (reply: unknown) => placesIn(reply).filter(isRecord)

/** The part of a reply that says no. */
export const refusalIn = (reply: unknown) => recordsIn(reply).find(({ success }) => success === false)

/** A reply that says no is a failure, with the words of the service. Whether it says yes or nothing is the same. */
export function accepted(reply: unknown) {
  const refusal = refusalIn(reply)
  if (refusal) throw codedError('REFUSED', undefined, { response: { status: 200, data: refusal } })
  return asRecord(reply)
}

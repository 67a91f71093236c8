import * as v from 'valibot'
import { codedError } from './codedError'

/** An id as the service writes it. */
export const uuid = v.pipe(v.string(), v.uuid())

/** A record of the reply. Valibot's own `object` takes a list for one. */
export const object = <Entries extends v.ObjectEntries>(entries: Entries) =>
  v.pipe(
    v.custom<v.InferInput<v.ObjectSchema<Entries, undefined>>>(value => !Array.isArray(value)),
    v.object(entries),
  )

/**
 * Checks a reply before anyone uses it; a failure names the contract and the first broken field. The reply is
 * given back as it came, with fields that the contract doesn't know, so a contract converts nothing.
 */
export function defineContract<Reply>(
  code: string,
  schema: v.GenericSchema<Reply>,
  message = (field: string | null) => (field ? `${code}: ${field}` : code),
) {
  return {
    parse(reply: unknown): Reply {
      const { success, issues } = v.safeParse(schema, reply, { abortEarly: true })
      if (success) return reply as Reply
      const field = v.getDotPath(issues[0])
      throw codedError(code, message(field), { field })
    },
  }
}

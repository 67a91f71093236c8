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

/** Numbers that may come as their text, such as "120". */
export const numeric = v.pipe(
  v.union([v.number(), v.pipe(v.string(), v.trim(), v.nonEmpty())]),
  v.transform(Number),
  v.finite(),
)
export const count = v.pipe(numeric, v.integer(), v.minValue(0))

/**
 * Checks a reply before anyone uses it; a failure names the contract and the first broken field. `parse` gives the
 * reply back as it came, with fields that the contract doesn't know; `read` only what the contract names, converted.
 */
export function defineContract<Reply, Read = Reply>(
  code: string,
  schema: v.GenericSchema<Reply, Read>,
  message = (field: string | null) => (field ? `${code}: ${field}` : code),
) {
  function read(reply: unknown): Read {
    const { success, issues, output } = v.safeParse(schema, reply, { abortEarly: true })
    if (success) return output
    const field = v.getDotPath(issues[0])
    throw codedError(code, message(field), { field })
  }
  return {
    read,
    parse(reply: unknown): Reply {
      read(reply)
      return reply as Reply
    },
  }
}

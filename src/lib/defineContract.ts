import * as v from 'valibot'
import { codedError } from './codedError'

/** An id as the service writes it. */
export const uuid = v.pipe(v.string(), v.uuid())

/** Checks a reply before anyone uses it; a failure names the contract and the first broken field. */
export function defineContract<Schema extends v.GenericSchema>(code: string, schema: Schema) {
  return {
    schema,
    parse(reply: unknown): v.InferOutput<Schema> {
      const result = v.safeParse(schema, reply, { abortEarly: true })
      if (result.success) return result.output
      const field = v.getDotPath(result.issues[0])
      throw codedError(code, field ? `${code}: ${field}` : code, { field })
    },
  }
}

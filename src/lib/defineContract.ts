import * as v from 'valibot'
import { codedError } from './codedError'
import { isRecord } from './unknown'

/** An id as the service writes it, in lower case. Valibot's own `uuid` takes the empty one, too. */
export const uuid = v.pipe(
  v.string(),
  v.regex(/^[\da-f]{8}-[\da-f]{4}-[1-8][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i),
  v.toLowerCase(),
)

/** A `uuid` that was made at random, which is version 4. */
export const uuid4 = v.pipe(uuid, v.regex(/^.{14}4/))

/** An id in any form, which may come as its number. */
export const anyId = v.pipe(v.union([v.string(), v.number()]), v.transform(String), v.trim(), v.nonEmpty())

/** A record of the reply. Valibot's own `object` takes a list for one. */
export const object = <Entries extends v.ObjectEntries>(entries: Entries) =>
  Object.assign(
    v.pipe(
      v.custom<v.InferInput<v.ObjectSchema<Entries, undefined>>>(value => !Array.isArray(value)),
      v.object(entries),
    ),
    { entries },
  )

/** What else a field may be called, or how to find it in the record. */
type OtherName = string | ((record: Record<string, unknown>) => unknown)

/**
 * An `object` whose fields may come in camelCase or snake_case; the result spells them as `entries` does. What is
 * missing in both spellings is looked for under its `otherNames`.
 */
export function eitherCaseObject<Entries extends v.ObjectEntries>(
  entries: Entries,
  otherNames: { [Name in keyof Entries]?: OtherName[] } = {},
) {
  const schema = v.object(entries)
  const names = Object.keys(entries).map(name => [name, respell(name), otherNames[name] ?? []] as const)
  const read = (given: Record<string, unknown>) =>
    Object.fromEntries(
      names.map(([name, respelled, others]) => {
        const value = theOne(given[name], given[respelled])
        const find = (other: OtherName) => (typeof other === 'string' ? given[other] : other(given))
        return [name, value ?? others.map(find).find(isGiven) ?? value]
      }),
    )
  return Object.assign(
    v.pipe(
      v.custom<Record<string, unknown>>(isRecord),
      v.transform(given => read(given) as v.InferInput<typeof schema>),
      schema,
    ),
    { entries, otherNames },
  )
}
const respell = (name: string) =>
  name.includes('_')
    ? name.replace(/_(.)/g, (_, letter: string) => letter.toUpperCase())
    : name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)
const isGiven = (value: unknown) => value !== undefined && value !== null
/** Null gives way to a value, and is still more than nothing. Two values that differ are as bad as none. */
function theOne(value: unknown, other: unknown) {
  if (value === undefined || value === null) return other === undefined ? value : other
  return (other ?? value) === value ? value : undefined
}

/** What is worth less than the rest of the reply: where it can't be read, it counts as missing. */
export const lenient = <Schema extends v.GenericSchema>(schema: Schema) =>
  v.fallback(v.nullish(schema), undefined)

/** A list in which an entry that can't be read costs nobody the others. */
export const lenientList = <Schema extends v.GenericSchema>(entry: Schema) =>
  v.pipe(
    v.array(v.fallback(v.nullable(entry), null)),
    v.transform(list => list.filter(one => one !== null)),
  )

/** What somebody has typed, or null. However long or odd it is, it must not take the rest of the reply from everybody. */
export const trimmedText = v.pipe(
  v.nullish(v.string(), ''),
  v.transform(text => text.trim() || null),
)

/** Numbers that may come as their text, such as "120". */
export const numeric = v.pipe(
  v.union([v.number(), v.pipe(v.string(), v.trim(), v.nonEmpty())]),
  v.transform(Number),
  v.finite(),
)
export const count = v.pipe(numeric, v.integer(), v.minValue(0))
/** From 0 up, where the service never sends a number as its text. */
export const wholeNumber = v.pipe(v.number(), v.safeInteger(), v.minValue(0))
/** Null where there never was anything to count. */
export const countOrZero = v.nullish(wholeNumber, 0)

/** A moment as text, in any way that browsers read. */
export const time = v.pipe(
  v.string(),
  v.check(text => !isNaN(Date.parse(text))),
)

/** Where a link may lead: any other scheme could run something in the page. */
export const webAddress = v.pipe(v.string(), v.regex(/^https?:\/\//i))

/**
 * A rule whose failure says what is wrong; what is missing breaks it too. Where null is allowed but a missing field isn't,
 * `missing` has to be something that breaks the rule.
 */
export const withMessage = <Rule extends v.GenericSchema>(
  subject: string,
  rule: Rule,
  missing: unknown = null,
) => v.optional(v.message(rule, subject), missing as v.InferInput<Rule>)

/**
 * Checks a reply before anyone uses it; a failure names the contract and the first broken field. `parse` gives the
 * reply back as it came, with fields that the contract doesn't know; `read` only what the contract names, converted.
 * The failure can have words of its own, made from the field and the message of the broken rule (`v.message`).
 */
export function defineContract<Reply, Read = Reply>(
  code: string,
  schema: v.GenericSchema<Reply, Read>,
  message = (field: string | null, _rule: string) => (field ? `${code}: ${field}` : code),
) {
  function read(reply: unknown): Read {
    const { success, issues, output } = v.safeParse(schema, reply, { abortEarly: true })
    if (success) return output
    const field = v.getDotPath(issues[0])
    throw codedError(code, message(field, issues[0].message), { field })
  }
  return {
    read,
    parse(reply: unknown): Reply {
      read(reply)
      return reply as Reply
    },
  }
}

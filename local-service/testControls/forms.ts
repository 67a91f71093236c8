import { asRecord, isRecord } from '../../src/lib/unknown'

/** How another server words a reply: it gets ours and gives its own. */
export type Form = (reply: unknown) => unknown

/** By method and path, with `*` for anything but a slash: the forms that one endpoint answers in, one after another. */
export type Forms = Record<string, Form[]>

/** The content stands in `data` once more. */
export const wrapped: Form = reply => ({ success: true, data: reply })

/** The same, and nothing beside it tells that all is well. */
export const inside: Form = reply => ({ data: reply })

/** Nothing but the content. */
export const bare: Form = reply => asRecord(reply).data

/** Without these fields around the content, such as `success`. */
export const without =
  (...names: string[]): Form =>
  reply =>
    Object.fromEntries(Object.entries(asRecord(reply)).filter(([name]) => !names.includes(name)))

/** This field stands in `data`, and the others around it. */
export const inData =
  (name: string): Form =>
  reply => {
    const { [name]: value, ...rest } = asRecord(reply)
    return { ...rest, data: { [name]: value } }
  }

/** The fields of all records have these other names, such as `{ latitude: 'lat' }`. */
export const renamed = (names: Record<string, string>): Form =>
  eachRecord(record =>
    Object.fromEntries(Object.entries(record).map(([name, value]) => [names[name] ?? name, value])),
  )

/** These numbers come as their text. */
export const asText = (...names: string[]): Form =>
  eachRecord(record =>
    Object.fromEntries(
      Object.entries(record).map(([name, value]) => [
        name,
        names.includes(name) && typeof value === 'number' ? String(value) : value,
      ]),
    ),
  )

/** The list begins with a row that nobody can read. */
export const withOddRow: Form = reply => {
  if (Array.isArray(reply)) return [{ id: 'odd' }, ...(reply as unknown[])]
  const content = Object.entries(asRecord(reply)).find(([, value]) => Array.isArray(value) || isRecord(value))
  return content ? { ...asRecord(reply), [content[0]]: withOddRow(content[1]) } : reply
}

/** Whatever else is different about all records. */
export const eachRecord = (change: (record: Record<string, unknown>) => object): Form => {
  const visit = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(visit)
    if (!isRecord(value)) return value
    return change(Object.fromEntries(Object.entries(value).map(([name, inner]) => [name, visit(inner)])))
  }
  return visit
}

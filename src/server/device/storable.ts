const DEEPEST = 12

/** Kept as they are: the database can copy them. */
const isPlainData = (value: object) =>
  value instanceof Date ||
  value instanceof Blob ||
  value instanceof ArrayBuffer ||
  ArrayBuffer.isView(value) ||
  value instanceof RegExp

/** Handles of things that live only in the page. */
const isLive = (value: object) =>
  value instanceof Promise ||
  value instanceof Node ||
  value instanceof AbortController ||
  value instanceof AbortSignal

/**
 * A copy that the database can store: without functions, live handles, cycles and whatever lies too deep. In a
 * list, null takes their place.
 */
export const toStorableValue = <Value>(value: Value) => copyOf(value, []) as Value

/** `path` leads from the outermost object to the value. */
function copyOf(value: unknown, path: object[]): unknown {
  if (typeof value === 'function' || typeof value === 'symbol') return undefined
  if (typeof value !== 'object' || value === null || isPlainData(value)) return value
  if (isLive(value) || path.includes(value) || path.length >= DEEPEST) return undefined

  const copy = (inner: unknown) => copyOf(inner, [...path, value])
  if (Array.isArray(value) || value instanceof Set) return Array.from(value, item => copy(item) ?? null)
  const record: Record<string, unknown> = {}
  for (const key of value instanceof Map ? value.keys() : Object.keys(value)) {
    try {
      const inner = copy(value instanceof Map ? value.get(key) : value[key as keyof typeof value])
      if (inner !== undefined) record[String(key)] = inner
    } catch {
      // A field that can't be read isn't worth losing the rest for.
    }
  }
  return record
}

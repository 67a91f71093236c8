/* For what comes from outside, such as a reply or the storage of a device: nothing in it is certain. */

type AnyRecord = Record<string, unknown>

export const isRecord = (value: unknown): value is AnyRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** An empty record in place of anything else. */
export const asRecord = (value: unknown): AnyRecord => (isRecord(value) ? value : {})

/** A whole number from 0 on, such as a revision. */
export const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) >= 0

/** A number that may come as its text; NaN for anything else. */
export const readNumber = (value: unknown) =>
  typeof value === 'number' ? value : typeof value === 'string' && value.trim() ? Number(value) : NaN

/** The value of a JSON text, or null when it is none. */
export function parseJson(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? 'null')
  } catch {
    return null
  }
}

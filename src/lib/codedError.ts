/** An error that callers tell apart by its `code`; `details` become properties of the error. */
export function codedError<Details extends object = object>(code: string, message = code, details?: Details) {
  return Object.assign(new Error(message), { code }, details)
}

export function hasCode(error: unknown, code: string): boolean {
  return error instanceof Error && (error as Error & { code?: unknown }).code === code
}

/** Calls a number, whatever stands between its digits; nothing when there is none. */
export function phoneLink(phone: string | null | undefined): string | undefined {
  const number = phone?.replace(/(?!^\+)\D/g, '')
  return number && `tel:${number}`
}

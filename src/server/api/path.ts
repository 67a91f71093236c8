/**
 * An address of the service: path`/chats/${chatId}/messages`. Ids also come from links and notifications, and
 * none of them may lead to another address.
 */
export const path = (parts: TemplateStringsArray, ...ids: (string | number)[]): string =>
  String.raw({ raw: parts }, ...ids.map(pathSegment))

function pathSegment(id: string | number): string {
  const segment = String(id ?? '')
  if (['', '.', '..'].includes(segment)) throw new TypeError(`The service knows no id "${segment}"`)
  return encodeURIComponent(segment)
}

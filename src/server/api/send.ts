import { client } from './client'
import type { RequestOptions } from './requestOptions'

/** Ids also come from links and notifications, and none of them may lead to another address. */
function pathSegment(id: string | number): string {
  const segment = String(id ?? '')
  if (['', '.', '..'].includes(segment)) throw new TypeError(`The service knows no id "${segment}"`)
  return encodeURIComponent(segment)
}

/**
 * The verbs of the endpoints: POST`/chats/${chatId}/read`(body({ messageIds }), noRetry). What follows the address
 * says what the request holds and what is special about it.
 */
const verb =
  (method: string) =>
  (parts: TemplateStringsArray, ...ids: (string | number)[]) =>
  async (...options: (RequestOptions | undefined)[]): Promise<unknown> => {
    const url = String.raw({ raw: parts }, ...ids.map(pathSegment))
    const headers = Object.assign({}, ...options.map(option => option?.headers))
    return client.request({ ...Object.assign({}, ...options), method, url, headers })
  }

export const GET = verb('get')
export const POST = verb('post')
export const PUT = verb('put')
export const PATCH = verb('patch')
export const DELETE = verb('delete')

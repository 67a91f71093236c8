import { client } from './client'
import { path } from './path'
import type { RequestOptions } from './requestOptions'

/**
 * The verbs of the endpoints: POST`/chats/${chatId}/read`(body({ messageIds }), noRetry). The address is built
 * like every `path`; what follows it says what the request holds and what is special about it.
 */
const verb =
  (method: string) =>
  (...address: Parameters<typeof path>) =>
  async (...options: (RequestOptions | undefined)[]): Promise<unknown> => {
    const headers = Object.assign({}, ...options.map(option => option?.headers))
    return client.request({ ...Object.assign({}, ...options), method, url: path(...address), headers })
  }

export const GET = verb('get')
export const POST = verb('post')
export const PUT = verb('put')
export const PATCH = verb('patch')
export const DELETE = verb('delete')

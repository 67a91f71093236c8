import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { createApiClient } from './client'

/** A reply of the service, or "lost" when there is none. */
export type Answer = 'lost' | { status: number; data?: unknown }

/** A client whose requests the test answers itself; `sent` lists what went over the network. */
export function testClient(answer: (request: InternalAxiosRequestConfig) => Answer | Promise<Answer>) {
  const sent: string[] = []
  const api = createApiClient(async config => {
    sent.push([config.url, config.headers.get('Authorization')].filter(Boolean).join(' '))
    const reply = await answer(config)
    const request = {}
    if (reply === 'lost') throw new AxiosError('Network Error', 'ERR_NETWORK', config, request)
    const response = { data: {}, ...reply, statusText: '', headers: {}, config, request }
    if (reply.status < 400) return response
    throw new AxiosError(`Status ${reply.status}`, 'ERR_BAD_RESPONSE', config, request, response)
  })
  return { ...api, sent }
}

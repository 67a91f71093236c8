import type { IncomingMessage } from 'node:http'
import { keyOf } from '../demo'
import type { Service } from '../service'
import { bearerOf } from '../tokens'

/** A request or a socket message, as it arrived. */
export interface Arrival {
  kind: 'http' | 'socket'
  at: string
  method: string | null
  path: string | null
  query: Record<string, string> | null
  headers: IncomingMessage['headers'] | null
  body: unknown
  rawBody: string | null
  event: string | null
  /** Who sent it: the key of a demo person, the id of anybody else. */
  user: string | null
  /** Null when the connection was cut, and while there is no reply yet. */
  status: number | null
}

const nothing = {
  method: null,
  path: null,
  query: null,
  headers: null,
  rawBody: null,
  event: null,
  status: null,
}

/** Records all that arrives, but for the test controls and the connections under the socket's messages. */
export function recordArrivals({ app, live, tokens }: Service) {
  const arrivals: Arrival[] = []
  const ofRequest = new WeakMap<IncomingMessage, Arrival>()

  // Before anything else sees the request: the first part of its body comes at once.
  app.server.prependListener('request', (request: IncomingMessage) => {
    const url = request.url!
    const path = url.split('?')[0]!
    if (/^\/(__test|socket\.io)\//.test(path)) return
    const readBody = copyBody(request)
    const session = tokens.sessionToEnd(bearerOf(request.headers), 'access')
    const arrival: Arrival = {
      ...nothing,
      kind: 'http',
      at: new Date().toISOString(),
      method: request.method!,
      path,
      query: Object.fromEntries(new URLSearchParams(url.slice(path.length))),
      headers: request.headers,
      body: null,
      get rawBody() {
        return readBody()
      },
      user: session ? keyOf(session.user_id) : null,
    }
    arrivals.push(arrival)
    ofRequest.set(request, arrival)
  })
  app.addHook('preValidation', async request => {
    const arrival = ofRequest.get(request.raw)
    if (arrival) arrival.body = request.body ?? null
  })
  app.addHook('onSend', async (request, reply) => {
    const arrival = ofRequest.get(request.raw)
    if (arrival) arrival.status = reply.statusCode
  })

  live.onConnection((socket, { user }) => {
    socket.onAny((event: string, ...sent: unknown[]) => {
      const [payload = null] = sent.filter(part => typeof part !== 'function') // the last may ask for an answer
      const message = { event, body: payload, user: keyOf(user.id) }
      arrivals.push({ ...nothing, kind: 'socket', at: new Date().toISOString(), ...message })
    })
  })
  return arrivals
}

/** Of a film the beginning tells enough. */
const mostBytes = 1024 * 1024

/** Copies a body on its way in, whoever reads it; gives the text that has come so far, or null. */
function copyBody(request: IncomingMessage) {
  const chunks: Buffer[] = []
  let copied = 0
  const push = request.push.bind(request)
  request.push = (chunk, encoding) => {
    if (chunk && copied < mostBytes) chunks.push(chunk)
    copied += chunk?.length ?? 0
    return push(chunk, encoding)
  }
  return () => (chunks.length ? Buffer.concat(chunks).toString() : null)
}

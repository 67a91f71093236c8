import { randomUUID } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { finished } from 'node:stream/promises'
import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyReply, FastifyRequest } from 'fastify'
import * as v from 'valibot'
import type { Service } from '../service'
import { bearerOf } from '../tokens'
import type { createWeather } from './weather'

const milliseconds = v.optional(v.pipe(v.number(), v.minValue(0)), 0)
const flag = v.optional(v.boolean(), false)

export const FaultRule = v.strictObject({
  method: v.optional(v.picklist(['GET', 'POST', 'PUT', 'PATCH', 'DELETE'])),
  path: v.pipe(v.string(), v.regex(/^\/[^?#]*$/)),
  times: v.optional(v.pipe(v.number(), v.integer(), v.minValue(0)), 1),
  run: flag,
  status: v.optional(v.pipe(v.number(), v.integer(), v.minValue(200), v.maxValue(599))),
  body: v.optional(v.unknown()),
  delayMs: milliseconds,
  bodyDelayMs: milliseconds,
  cut: flag,
  hold: flag,
  /** Only the first half of the reply arrives. */
  half: flag,
  /** Browsers keep the reply for good. */
  kept: flag,
  /** The reply to somebody else, or to another request of the same kind, arrives in its place. */
  foreign: flag,
  /** The request arrives once more, right before itself. */
  twice: flag,
})

type Rule = v.InferOutput<typeof FaultRule>
type Fault = Rule & { left: number; removal: AbortController }
const faultFrom = (rule: Rule): Fault => ({
  ...rule,
  left: rule.times || Infinity,
  removal: new AbortController(),
})

/** Marks a request that arrives once more: nothing else befalls it. */
const AGAIN = 'x-arrives-again'

/** A path where `*` stands for anything but a slash. */
export function pathPattern(path: string) {
  const parts = path.split('*').map(part => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'))
  return new RegExp(`^${parts.join('[^/]*')}$`)
}

/** Disturbs replies as tests ask for it, the client's own files and the socket's connections included. */
export function createFaults({ app, live, tokens }: Service) {
  const faults = new Map<string, Fault>()
  const replies = rememberReplies()
  let weather: ReturnType<typeof createWeather> | undefined
  const ofRequest = new WeakMap<IncomingMessage, Fault>()
  let sinceReset = new AbortController()

  const callerOf = ({ headers }: IncomingMessage) =>
    tokens.sessionToEnd(bearerOf(headers), 'access')?.user_id ?? ''

  /** The first fault that matches a request; this counts as one of its times. Without one there is the weather. */
  function take(request: IncomingMessage) {
    const { method = '', url = '', headers } = request
    const path = url.split('?')[0]!
    if (path.startsWith('/__test/') || headers[AGAIN]) return undefined
    const fault = [...faults.values()].find(
      ({ left, ...rule }) =>
        left > 0 && (!rule.method || rule.method === method) && pathPattern(rule.path).test(path),
    )
    if (fault) fault.left--
    const trouble = fault ? undefined : weather?.ofRequest(callerOf(request), method, path)
    return trouble ? faultFrom(v.parse(FaultRule, { path, ...trouble })) : fault
  }

  /** Waits as long as the fault says. A connection that it cuts, or that is gone by then, goes no further. */
  async function disturb({ hold, delayMs, cut, removal }: Fault, { socket }: IncomingMessage) {
    const { signal } = sinceReset
    if (hold) await pause(2 ** 31 - 1, removal.signal)
    if (delayMs) await pause(delayMs, signal)
    if (!cut && !signal.aborted && socket.writable) return
    // Browsers silently repeat a request whose connection closes without a byte; after a stray one they don't.
    if (socket.writable) socket.write('?')
    socket.destroySoon()
    await new Promise(() => {})
  }

  app.addHook('preHandler', async (request, reply) => {
    const { raw } = request
    const fault = take(raw)
    if (!fault) return
    ofRequest.set(raw, fault)
    if (fault.twice) await arriveAlone(request)
    if (fault.run) return
    const answers = fault.cut || replaces(fault)
    if (answers && !raw.readableEnded) await finished(raw.resume())
    await disturb(fault, raw)
    if (answers) return reply.send('')
  })

  /** The same request by itself, before the one that somebody waits for. Forms with files come only once. */
  async function arriveAlone({ raw, body }: FastifyRequest) {
    const { 'content-length': _, ...headers } = raw.headers
    if (headers['content-type']?.startsWith('multipart/')) return
    const payload = body ? JSON.stringify(body) : undefined
    await app.inject({
      method: raw.method as 'POST',
      url: raw.url!,
      headers: { ...headers, [AGAIN]: 'yes' },
      payload,
    })
  }

  app.addHook('onSend', async (request, reply, payload) => {
    const { raw } = request
    const fault = ofRequest.get(raw)
    const another = replies.exchange(request, callerOf(raw), payload)
    if (!fault) return payload
    if (fault.run) await disturb(fault, raw)
    if (fault.foreign || fault.half) {
      if (typeof payload !== 'string') return payload
      reply.removeHeader('Content-Length')
      return fault.foreign ? (another ?? payload) : payload.slice(0, payload.length / 2)
    }
    const sent = replaces(fault) ? replace(fault, reply, payload) : payload
    return fault.bodyDelayMs ? late(fault.bodyDelayMs, reply.raw, sent) : sent
  })

  live.io.engine.use(async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const fault = take(request)
    if (!fault) return next()
    await disturb(fault, request)
    if (!replaces(fault)) return next()
    response.statusCode = fault.status ?? 200
    response.end(textOf(fault.body))
  })

  live.onConnection(({ conn }, { user }) => {
    const write = conn.write.bind(conn)
    conn.write = (packet, ...rest) => {
      const [, event] = /^2\["([^"]+)/.exec(String(packet)) ?? []
      const trouble = event && weather?.ofEvent(user.id, event)
      if (trouble === 'lost') conn.close(true)
      if (trouble === 'twice') write(packet, ...rest)
      return write(packet, ...rest)
    }
  })

  const remove = (id: string) => {
    faults.get(id)?.removal.abort()
    return faults.delete(id)
  }
  const removeAll = () => [...faults.keys()].forEach(remove)

  return {
    add(rule: Rule) {
      const id = randomUUID()
      faults.set(id, faultFrom(rule))
      return id
    },

    /** From now on whatever no fault matches has the luck of this weather; without one it is fine. */
    change(next?: typeof weather) {
      weather = next
    },

    /** Ends a fault; the replies that it holds go on. */
    remove,
    removeAll,

    /** Ends all faults and the requests that wait in them: they must not reach the state that comes now. */
    reset() {
      sinceReset.abort()
      sinceReset = new AbortController()
      weather = undefined
      replies.forget()
      removeAll()
    },
  }
}

/** The last replies to each kind of request, for those who get somebody else's. */
function rememberReplies() {
  const kinds = new Map<string, Map<string, string>>()
  return {
    /** Keeps a reply, and gives another one of its kind: to another person, or about something else. */
    exchange({ method, url, routeOptions }: FastifyRequest, caller: string, reply: unknown) {
      if (typeof reply !== 'string' || !url.startsWith('/api/')) return undefined
      const kind = `${method} ${routeOptions.url}`
      const known = kinds.get(kind) ?? new Map<string, string>()
      kinds.set(kind, known.set(`${caller} ${url}`, reply))
      return [...known].findLast(([asked]) => asked !== `${caller} ${url}`)?.[1]
    },
    forget: () => kinds.clear(),
  }
}

const pause = (ms: number, signal: AbortSignal) =>
  sleep(ms, undefined, { signal, ref: false }).catch(() => {})

const replaces = ({ status, body }: Fault) => status !== undefined || body !== undefined

const textOf = (body: unknown = '') => (typeof body === 'string' ? body : JSON.stringify(body))

function replace({ status = 200, body, kept }: Fault, reply: FastifyReply, payload: unknown) {
  if (payload instanceof Readable) payload.destroy()
  for (const name of Object.keys(reply.getHeaders())) reply.removeHeader(name)
  const text = textOf(body)
  const type = text.trimStart().startsWith('<') ? 'text/html' : 'application/json'
  const memory = kept ? 'max-age=31536000, immutable' : 'no-store'
  reply.code(status).headers({ 'Content-Type': `${type}; charset=utf-8`, 'Cache-Control': memory })
  return text
}

/** Sends the headers at once and the body later. */
function late(ms: number, response: ServerResponse, payload: unknown) {
  return Readable.from(
    (async function* () {
      await sleep(0) // the headers are set by then
      response.flushHeaders()
      await sleep(ms)
      if (payload instanceof Readable) yield* payload
      else yield payload
    })(),
    { objectMode: false },
  )
}

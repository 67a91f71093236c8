import type { FastifyReply, FastifyRequest } from 'fastify'
import { find } from '../refusal'
import type { Service } from '../service'

/**
 * On the page's own origin a script in a file could read the tokens of whoever opens it. So none runs, whatever the file
 * calls itself. A film that is opened alone loads only from its own origin.
 */
const harmless = {
  'X-Content-Type-Options': 'nosniff',
  'Content-Security-Policy': 'sandbox allow-same-origin',
}

/** Uploaded files, as browsers ask for them: films are wound by reading a part. */
export function media({ app, state }: Service) {
  app.get<{ Params: { id: string } }>('/media/:id', async (request, reply) =>
    send(request, reply, request.params.id),
  )
  app.get<{ Params: { '*': string } }>('/uploads/*', async (request, reply) =>
    send(request, reply, `/uploads/${request.params['*']}`),
  )

  function send({ headers }: FastifyRequest, reply: FastifyReply, id: string) {
    const { type, bytes, name } = find(state.uploads, id)
    reply.type(type).headers({ ...harmless, 'Accept-Ranges': 'bytes' })
    // Documents are for keeping.
    if (!/^(image|video|audio)\//.test(type)) {
      const named = name === undefined ? '' : `; filename*=UTF-8''${encodeURIComponent(name)}`
      reply.header('Content-Disposition', `attachment${named}`)
    }

    const part = readRange(headers.range, bytes.length)
    if (!part) return reply.send(bytes)
    const { first, last } = part
    if (first > last) return reply.code(416).header('Content-Range', `bytes */${bytes.length}`).send()
    return reply
      .code(206)
      .header('Content-Range', `bytes ${first}-${last}/${bytes.length}`)
      .send(bytes.subarray(first, last + 1))
  }
}

/** The first and last byte that are wanted, or undefined for the whole file. */
function readRange(range: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? []
  if (from) return { first: Number(from), last: Math.min(to ? Number(to) : Infinity, size - 1) }
  if (to) return { first: Math.max(size - Number(to), 0), last: size - 1 }
}

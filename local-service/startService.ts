import { existsSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { basename, dirname, resolve } from 'node:path'
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify'
import compress from '@fastify/compress'
import multipart from '@fastify/multipart'
import files from '@fastify/static'
import { createNotify } from './accounts/notify'
import { writeLog } from './admin/system/serverLog'
import { areas } from './areas'
import { createRelay } from './assistant/relay'
import { demonstration, sendDemoPage } from './demonstration/demonstration'
import { plantPast } from './demonstration/past'
import { createLive } from './live'
import { notFound, Refusal, unreadable } from './refusal'
import { createRoutes } from './routes'
import { plant } from './seeds'
import type { Service } from './service'
import { emptyState, type State } from './state'
import { testControls } from './testControls/testControls'
import { createTokens } from './tokens'
import { hideCredentials } from '../src/admin/system/errors/hideCredentials'
import { withoutBidiControls } from '../src/lib/withoutBidiControls'
import { readBuildSettings } from '../src/settings'

export interface Options {
  /** 0 takes any free port. */
  port: number
  /** Where the built client lies; without it only the interfaces are served. */
  clientDir?: string
  /** The `Content-Security-Policy` of the client's pages. */
  policy?: string
  /** Opens the test controls under `/__test/`. */
  testControls?: boolean
  /** Gives the pages a position in Kaliningrad, wherever the computer is, and the service a past. */
  demonstration?: boolean
  /** Prints letters and error reports, which nobody else would see. */
  print?: (line: string) => void
}

/** Starts the service; each call makes one of its own with a state of its own. */
export async function startService(options: Options) {
  const app = fastify({
    forceCloseConnections: true,
    /** For reports of errors, which may bring whatever has failed. */
    bodyLimit: 4 * 1024 * 1024,
    // An address that can't be read names nothing.
    frameworkErrors: (_error, _request, reply: FastifyReply) =>
      void reply.code(404).header('Cache-Control', 'no-store').send(notFound().body),
  })
  const state = emptyState()
  plant(state, 'demo')
  if (options.demonstration) plantPast(state)
  const tokens = createTokens(state)
  const live = createLive(app.server, state, tokens)
  const notify = createNotify(state, live)
  const print = (line: string) => options.print?.(printable(line))

  readBodies(app)
  await app.register(multipart, { throwFileSizeLimit: false })
  app.setErrorHandler((error, request, reply) => {
    const refusal = error instanceof Refusal ? error : unexpected(error, request, state, print)
    void reply.code(refusal.status).send(refusal.body)
  })
  app.addHook('onRequest', async (request, reply) => {
    if (request.url.startsWith('/api/')) reply.header('Cache-Control', 'no-store')
  })

  const service: Service = {
    ...createRoutes(app, tokens),
    settings: readBuildSettings(process.env),
    app,
    state,
    tokens,
    live,
    notify,
    relay: createRelay(app, state),
    print,
    isDemonstration: Boolean(options.demonstration),
  }
  if (options.testControls) testControls(service)
  if (options.demonstration) demonstration(service)
  for (const area of areas) area(service)
  await app.register(scope => serveClient(scope, options))

  // The name would open a second server for ::1, one that the socket knows nothing of.
  await app.listen({ port: options.port, host: '127.0.0.1' })
  const { port } = app.server.address() as AddressInfo
  return {
    origin: `http://localhost:${port}`,
    state,
    async close() {
      // Each waits for connections that only the other ends.
      await Promise.all([live.io.close(), app.close()])
    },
  }
}

/** What others have sent must not steer the terminal that shows it, nor pass for a line of the service's own. */
const printable = (text: string) =>
  withoutBidiControls(text)
    .replace(/(?![\n\t])\p{Cc}/gu, '')
    .replaceAll('\n', '\n  ')

/** Bodies come as JSON or as a form; an empty one counts as `{}`. */
function readBodies(app: FastifyInstance) {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_: unknown, text: string) => Object.fromEntries(new URLSearchParams(text)),
  )
  app.addContentTypeParser('*', { parseAs: 'string' }, async (_: unknown, text: string) => {
    if (!text) return {}
    try {
      return JSON.parse(text)
    } catch {
      throw unreadable()
    }
  })
}

/** The built client: its files as they are, and the application page for every other address. */
async function serveClient(app: FastifyInstance, { clientDir, policy, demonstration }: Options) {
  const root = clientDir ? resolve(clientDir) : ''
  const hasPage = existsSync(root)
  const sendPage = (reply: FastifyReply) =>
    demonstration ? sendDemoPage(reply, root) : reply.sendFile('index.html')

  if (hasPage) {
    await app.register(compress, { encodings: ['gzip'] })
    await app.register(files, {
      root,
      cacheControl: false,
      setHeaders(response, path) {
        const isAsset = basename(dirname(path)) === 'assets'
        response.setHeader('Cache-Control', isAsset ? 'public, max-age=31536000, immutable' : 'no-cache')
        if (policy && !isAsset) response.setHeader('Content-Security-Policy', policy)
      },
    })
    app.get('/', (_request, reply) => sendPage(reply))
    for (const file of ['sw.js', 'reset-sw.html', 'service-worker.js', 'vk-auth.html']) {
      app.get(`/${file.split('.')[0]}`, (_request, reply) => reply.sendFile(file))
    }
  }

  app.setNotFoundHandler((request, reply) => {
    const path = request.url.split('?')[0]!
    const lastSegment = path.slice(path.lastIndexOf('/') + 1)
    if (!hasPage || request.method !== 'GET' || lastSegment.includes('.') || /^\/(api|__test)\//.test(path)) {
      throw notFound()
    }
    return sendPage(reply)
  })
}

function unexpected(error: unknown, request: FastifyRequest, state: State, print: (line: string) => void) {
  const status = (error as { statusCode?: number }).statusCode ?? 500
  if (status < 500) return unreadable(status)
  const text = error instanceof Error ? (error.stack ?? error.message) : String(error)
  print(`Unexpected failure: ${text}`)
  // The address as it is registered: what people send stays out of the log.
  const message = `${request.method} ${request.routeOptions.url}: внутренняя ошибка`
  writeLog(state, {
    level: 'ERROR',
    category: 'errors',
    message,
    data: { status, error: hideCredentials(text, 5000) },
  })
  return new Refusal(500, 'INTERNAL_ERROR', 'Внутренняя ошибка сервера')
}

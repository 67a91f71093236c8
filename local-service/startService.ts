import { existsSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { resolve } from 'node:path'
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify'
import compress from '@fastify/compress'
import multipart from '@fastify/multipart'
import files from '@fastify/static'
import { accounts } from './areas/accounts'
import { adminBlocks } from './areas/adminBlocks'
import { adminSession } from './areas/adminSession'
import { adminDashboard } from './areas/adminDashboard'
import { adminAnalytics } from './areas/adminAnalytics'
import { adminSettings } from './areas/adminSettings'
import { adminBroadcast } from './areas/adminBroadcast'
import { adminTwoFactor } from './areas/adminTwoFactor'
import { adminMcp } from './areas/adminMcp'
import { adminAssistant } from './areas/adminAssistant'
import { adminArticles } from './areas/adminArticles'
import { adminPublishing } from './areas/adminPublishing'
import { adminInstagram } from './areas/adminInstagram'
import { adminChannels } from './areas/adminChannels'
import { adminMax } from './areas/adminMax'
import { adminEditorial } from './areas/adminEditorial'
import { adminTopics } from './areas/adminTopics'
import { adminUsers } from './areas/adminUsers'
import { adminUserChanges } from './areas/adminUserChanges'
import { adminLetters } from './areas/adminLetters'
import { adminRequests } from './areas/adminRequests'
import { adminBulk } from './areas/adminBulk'
import { adminReports } from './areas/adminReports'
import { adminChats } from './areas/adminChats'
import { adminCalls } from './areas/adminCalls'
import { adminRadioMap } from './areas/adminRadioMap'
import { adminFinance } from './areas/adminFinance'
import { adminErrors } from './areas/adminErrors'
import { adminLogs } from './areas/adminLogs'
import { adminWorkJournal } from './areas/adminWorkJournal'
import { adminDiagnostics } from './areas/adminDiagnostics'
import { adminBackups } from './areas/adminBackups'
import { adminAccounts } from './areas/adminAccounts'
import { assistant } from './areas/assistant'
import { favourites } from './areas/favourites'
import { calls } from './areas/calls'
import { cases } from './areas/cases'
import { chats } from './areas/chats'
import { demonstration, sendDemoPage } from './areas/demonstration'
import { friends } from './areas/friends'
import { fuelStations } from './areas/fuelStations'
import { geocoding } from './areas/geocoding'
import { home } from './areas/home'
import { mapEvents } from './areas/mapEvents'
import { maps } from './areas/maps'
import { media } from './areas/media'
import { notifications } from './areas/notifications'
import { payments } from './areas/payments'
import { positions } from './areas/positions'
import { presence } from './areas/presence'
import { profile } from './areas/profile'
import { progress } from './areas/progress'
import { ratings } from './areas/ratings'
import { requests } from './areas/requests'
import { responses } from './areas/responses'
import { rewards } from './areas/rewards'
import { road } from './areas/road'
import { routing } from './areas/routing'
import { socket } from './areas/socket'
import { sos } from './areas/sos'
import { startUp } from './areas/startUp'
import { support } from './areas/support'
import { verification } from './areas/verification'
import { createRelay } from './assistant/relay'
import { plant } from './seeds'
import { createLive } from './live'
import { createNotify } from './notify'
import { notFound, Refusal, unreadable } from './refusal'
import { createRoutes } from './routes'
import type { Service } from './service'
import { emptyState, type State } from './state'
import { writeLog } from './system/serverLog'
import { testControls } from './testControls'
import { createTokens } from './tokens'
import { hideCredentials } from '../src/admin/system/errors/hideCredentials'
import { readSettings } from '../src/settings'

export interface Options {
  /** 0 takes any free port. */
  port: number
  /** Where the built client lies; without it only the interfaces are served. */
  clientDir?: string
  /** Opens the test controls under `/__test/`. */
  testControls?: boolean
  /** Gives the pages a position in Kaliningrad, wherever the computer is. */
  demonstration?: boolean
  /** Prints letters and error reports, which nobody else would see. */
  print?: (line: string) => void
}

/** Each area adds its endpoints and live events; a new one is a file in `areas/` and a word here. */
const areas: ((service: Service) => void)[] = [
  accounts,
  verification,
  profile,
  favourites,
  media,
  adminSession,
  adminBlocks,
  adminDashboard,
  adminAnalytics,
  adminSettings,
  adminBroadcast,
  adminTwoFactor,
  adminMcp,
  adminAssistant,
  adminArticles,
  adminPublishing,
  adminInstagram,
  adminChannels,
  adminMax,
  adminEditorial,
  adminTopics,
  adminUsers,
  adminUserChanges,
  adminLetters,
  adminRequests,
  adminBulk,
  adminReports,
  adminChats,
  adminCalls,
  adminRadioMap,
  adminFinance,
  adminErrors,
  adminLogs,
  adminWorkJournal,
  adminDiagnostics,
  adminBackups,
  adminAccounts,
  startUp,
  friends,
  notifications,
  chats,
  calls,
  geocoding,
  presence,
  socket,
  requests,
  responses,
  road,
  positions,
  sos,
  payments,
  ratings,
  progress,
  rewards,
  mapEvents,
  fuelStations,
  maps,
  routing,
  home,
  support,
  assistant,
  cases,
]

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
  const tokens = createTokens(state)
  const live = createLive(app.server, state, tokens)
  const notify = createNotify(state, live)
  const print = options.print ?? (() => {})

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
    settings: readSettings(process.env),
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
async function serveClient(app: FastifyInstance, { clientDir, demonstration }: Options) {
  const root = clientDir ? resolve(clientDir) : ''
  const hasPage = existsSync(root)
  const sendPage = (reply: FastifyReply) =>
    demonstration ? sendDemoPage(reply, root) : reply.sendFile('index.html')

  if (hasPage) {
    await app.register(compress, { encodings: ['gzip'] })
    await app.register(files, {
      root,
      cacheControl: false,
      setHeaders: (response, path) =>
        response.setHeader(
          'Cache-Control',
          path.includes('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
        ),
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

import type { io as createClient, Manager, Socket } from 'socket.io-client'
import { ref, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '../logger'
import { isTokenRefusal } from '../api/requestErrors'
import { errorReporter } from '../reports/errorReporter'
import type { ClientToServerEvents, ServerToClientEvents } from './events'
import { createOutageTracker } from './outage'
import { resolveRealtimeSocketUrl } from './socketAddress'

/** Milliseconds until the next attempt. */
const WAIT = {
  first: 100,
  closedByService: 500,
  lost: 2000,
  /** After the first failure in a row, the second … After the third, another transport is tried, and soon. */
  failed: [2000, 4000, 1000, 8000],
  /** The same when the token was refused and could not be renewed. */
  refused: [2000, 4000, 6000, 8000],
  /** From the fifth failure on, whatever the reason. */
  later: 30_000,
}

const REALTIME_AUTH_ERROR_PATTERN = /authentication error|jwt expired|invalid token|unauthorized/i

export type LiveSocket = Socket<ServerToClientEvents, ClientToServerEvents>
type ConnectError = Error & { type?: unknown; description?: unknown }

/**
 * Keeps one socket connected for whoever is signed in, through tunnels, sleep, restarts of the service and
 * expired tokens. The socket client's own reconnection knows nothing of tokens and is switched off.
 */
export function createConnection(equip: (socket: LiveSocket) => void) {
  const socket = shallowRef<LiveSocket | null>(null)
  const isConnected = ref(false)
  const outage = createOutageTracker()
  let io: typeof createClient | undefined
  /** Null while nobody is signed in. */
  let token: string | null = null
  /** The token of the last handshake. */
  let shown: string | null = null
  let timer: ReturnType<typeof setTimeout> | undefined
  let connecting = false
  /** Failed attempts since the last connection. */
  let failures = 0
  let refreshing = false
  /** The last refusal has led to a renewal. If the next handshake is refused too, the token isn't to blame. */
  let refreshed = false

  function connect(accessToken: string | null) {
    if (!accessToken) return logger.warn('⚠️ WebSocket: токен не предоставлен, пропускаю подключение')
    token = accessToken
    if (connecting || socket.value?.connected) return
    if (socket.value) attempt()
    else attemptIn(WAIT.first)
  }

  function disconnect() {
    token = null
    stopWaiting()
    connecting = refreshing = refreshed = false
    socket.value?.disconnect()
    socket.value = null
  }

  /** An attempt that is already due stays as it is. */
  function attemptIn(ms: number) {
    if (token) timer ??= setTimeout(attempt, ms)
  }

  function stopWaiting() {
    clearTimeout(timer)
    timer = undefined
  }

  /** Visitors need no socket client: it comes with the first sign-in. */
  const bringClient = singleFlight(async () => {
    try {
      ;({ io } = await import('socket.io-client'))
      if (token) attempt()
    } catch (error) {
      logger.warn('⚠️ WebSocket:', error)
      attemptIn(WAIT.lost)
    }
  })

  function attempt() {
    stopWaiting()
    if (!io) return void bringClient()
    connecting = true
    socket.value ??= createSocket(io)
    socket.value.io.opts.extraHeaders = { Authorization: `Bearer ${token}` }
    socket.value.connect()
  }

  /** An open connection may belong to a network that the device has left: nobody hears of that for most of a minute. */
  function renew() {
    if (isConnected.value) socket.value?.disconnect()
    wakeReconnect()
  }

  /**
   * The phone is in use again, or back in the network: no need to wait any longer. A connection that has died while it slept
   * still counts as open, since the timer that would notice has slept as well.
   */
  function wakeReconnect() {
    if (isConnected.value && socket.value?.io.engine?._hasPingExpired()) socket.value.disconnect()
    if (timer && !refreshing) attempt()
  }
  listen(document, 'visibilitychange', () => {
    if (document.visibilityState === 'visible') wakeReconnect()
  })
  listen(window, 'pageshow', wakeReconnect)
  listen(window, 'online', wakeReconnect)

  function createSocket(io: typeof createClient) {
    const created: LiveSocket = io(resolveRealtimeSocketUrl(), {
      auth: send => send({ token: (shown = token) }),
      transports: ['websocket', 'polling'],
      withCredentials: true,
      autoConnect: false,
      reconnection: false,
    })
    created.on('connect', () => {
      isConnected.value = true
      connecting = refreshed = false
      failures = 0
      const outageMs = outage.onConnected()
      if (outageMs)
        logger.warn(`Связь реального времени восстановлена через ${Math.round(outageMs / 1000)} с`)
    })
    created.on('disconnect', reason => {
      isConnected.value = connecting = false
      // Messages caught by a connection that died asleep: their senders have been told that they failed.
      created.sendBuffer = []
      attemptIn(reason === 'io server disconnect' ? WAIT.closedByService : WAIT.lost)
    })
    created.on('connect_error', error => onFailure(error, created.io))
    equip(created)
    return created
  }

  function onFailure({ message, type, description }: ConnectError, { opts }: Manager) {
    logger.warn('❌ WebSocket connect error:', {
      message,
      type,
      description,
      url: resolveRealtimeSocketUrl(),
    })
    reportOutage(message)
    isConnected.value = connecting = false
    failures++

    if (REALTIME_AUTH_ERROR_PATTERN.test(`${message} ${description}`)) {
      // It has been renewed for somebody else while this handshake was on its way.
      if (shown !== token) return attemptIn(WAIT.first)
      if (!refreshing && !refreshed) return void tryRefreshAndReconnect()
      refreshed = false
    }
    // Some networks let only one of the transports through.
    if (failures === 3) opts.transports = ['polling', 'websocket']
    if (failures >= 5) {
      opts.transports?.reverse()
      logger.warn('⚠️ WebSocket: быстрые попытки исчерпаны, продолжаю восстановление каждые 30 секунд')
    }
    attemptIn(WAIT.failed[failures - 1] ?? WAIT.later)
  }

  function reportOutage(reason: string) {
    const { shouldReport, attempts, outageMs } = outage.onFailure()
    if (!shouldReport || !navigator.onLine) return
    errorReporter.logMessage('Канал реального времени не восстанавливается', 'warning', {
      source: 'frontend',
      category: 'Realtime',
      attempts,
      outageSeconds: Math.round(outageMs / 1000),
      deviceOnline: true,
      reason: reason.slice(0, 120),
    })
  }

  /** A renewed token comes by `connect`, which starts the next attempt. */
  async function tryRefreshAndReconnect() {
    const refused = socket.value
    const refusedToken = shown
    refreshing = refreshed = true
    const loadAuthStore = async () => (await import('../auth/authStore')).useAuthStore()
    try {
      const renewed = await (await loadAuthStore()).replaceRefusedToken(refusedToken)
      if (!renewed) logger.warn('⚠️ WebSocket: token refresh returned no accessToken')
    } catch (error) {
      logger.warn('⚠️ WebSocket token refresh error:', (error as Error).message)
      // The screen may ask for nothing, and whoever has been blocked would stay there.
      if (isTokenRefusal(error)) await (await loadAuthStore()).logoutRejectedSessionIfCurrent(refusedToken)
    }
    if (socket.value !== refused) return // somebody has signed out meanwhile
    refreshing = false
    if (!isConnected.value && !connecting) attemptIn(WAIT.refused[failures - 1] ?? WAIT.later)
  }

  return {
    connect,
    disconnect,
    renew,
    get socket() {
      return socket.value
    },
    get isConnected() {
      return isConnected.value
    },
  }
}

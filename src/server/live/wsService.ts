import { callEach } from '@/lib/callEach'
import { logger } from '../logger'
import { soundService } from '../sounds/soundService'
import { emitWithAcknowledgement, type AckOptions } from './acknowledgedEmit'
import { createConnection, type LiveSocket } from './connection'
import type { ClientEventName, EventName, LocalEventName, ServiceEventName } from './events'
import { createMapSubscription } from './mapSubscription'

export type LiveEventHandler = (payload: unknown) => void

interface EmitOptions extends AckOptions {
  /** False for a room whose screen enters it again by itself after every `socket:connected`. */
  rememberIntent?: boolean
}

/** For the admin map, whose own socket the socket client reconnects. */
export const REALTIME_RECONNECT_DEFAULTS = { RECONNECT_ATTEMPTS: 5, RECONNECT_DELAY: 1000 } as const

/** Who listens to what. Sockets come and go; these stay until the sign-out. */
const listeners = new Map<EventName, Set<LiveEventHandler>>()

/** The rooms to enter again after every reconnection, each kind with the field that names a room. */
const rooms = [
  { kind: 'chat', field: 'chatId', joined: new Set<string>() },
  { kind: 'city_chat', field: 'cityChatId', joined: new Set<string>() },
  { kind: 'global_chat', field: 'globalChatId', joined: new Set<string>() },
] as const

const connection = createConnection(equip)

const mapSubscription = createMapSubscription({
  send: (viewport, options) => emitWithAcknowledgement(connection.socket, 'map:join', viewport, options),
  isConnected: () => connection.socket?.connected === true,
})

/** Events of this name come from this module and never from the service. */
const isLocal = (event: EventName): event is Exclude<EventName, ServiceEventName> =>
  event.startsWith('socket:')

/** Gives a new socket everything that listens to it. */
function equip(socket: LiveSocket) {
  for (const [event, handlers] of listeners) {
    if (!isLocal(event)) for (const handler of handlers) socket.on(event, handler)
  }
  socket.on('connect', () => {
    restoreRealtimeRooms(socket)
    dispatchLocal('socket:connected', { socketId: socket.id })
  })
  socket.on('notification', notification => dispatchLocal('notification:new', { notification }))
  socket.on('helpRequest:completed', () => void soundService.play('success'))
  socket.on('rating:new', () => void soundService.play('success'))
  socket.on('response:cancelled', () => void soundService.play('error'))
}

function restoreRealtimeRooms(socket: LiveSocket) {
  for (const { kind, field, joined } of rooms) {
    for (const id of joined) socket.emit(`${kind}:join`, { [field]: id })
  }
  void mapSubscription.resume()
}

function dispatchLocal(event: LocalEventName, detail: object) {
  callEach(
    listeners.get(event) ?? [],
    handler => handler(detail),
    error => logger.warn(`WebSocket local listener error (${event}):`, error),
  )
}

/** What the person wants to follow, whether or not there is a connection at the moment. */
function rememberRealtimeIntent(event: ClientEventName, payload: unknown) {
  if (event === 'map:leave') mapSubscription.clear()
  for (const { kind, field, joined } of rooms) {
    const id = (payload as Record<string, unknown> | undefined)?.[field]
    if (id && event === `${kind}:join`) joined.add(String(id))
    if (id && event === `${kind}:leave`) joined.delete(String(id))
  }
}

/** The live connection: what the service tells at once, and what it is told without waiting. */
export const wsService = {
  /** Null until the first connection after a sign-in is on its way. */
  get socket() {
    return connection.socket
  },
  /** May be watched. */
  get isConnected() {
    return connection.isConnected
  },

  /** Connects with this access token. An open connection stays, and takes the token for its next time. */
  connect: connection.connect,

  /** Connects anew, for whoever waits in vain for what the service must have told by now. */
  renew: connection.renew,

  /** Ends the connection at sign-out and forgets who listened to it. */
  disconnect() {
    // Who has registered before there was a socket is waiting for the next sign-in.
    if (connection.socket) listeners.clear()
    for (const { joined } of rooms) joined.clear()
    mapSubscription.clear()
    connection.disconnect()
  },

  /** Components use `useSocketEvents` instead. */
  on(event: EventName, handler: LiveEventHandler) {
    const handlers = listeners.get(event) ?? new Set()
    if (handlers.has(handler)) return
    listeners.set(event, handlers.add(handler))
    if (!isLocal(event)) connection.socket?.on(event, handler)
  },

  /** Without a handler it removes everybody's, this module's own ones included. */
  off(event: EventName, handler?: LiveEventHandler) {
    if (handler) listeners.get(event)?.delete(handler)
    else listeners.delete(event)
    if (isLocal(event)) return
    if (handler) connection.socket?.off(event, handler)
    else connection.socket?.off(event)
  },

  /** Sends a message if there is a connection, and otherwise drops it. */
  emit(event: ClientEventName, payload?: unknown) {
    if (event === 'map:join') return wsService.subscribeMapViewport(payload)
    rememberRealtimeIntent(event, payload)
    if (connection.socket?.connected) connection.socket.emit(event, payload)
    else if (event !== 'map:leave') logger.warn('Socket not connected:', event)
  },

  /** Sends a message and waits until the service has confirmed it. */
  async emitWithAck(event: ClientEventName, payload?: unknown, options: EmitOptions = {}) {
    const { rememberIntent = true, ...ackOptions } = options
    if (event === 'map:join') return wsService.subscribeMapViewport(payload, ackOptions)
    if (rememberIntent) rememberRealtimeIntent(event, payload)
    return emitWithAcknowledgement(connection.socket, event, payload, ackOptions)
  },

  subscribeMapViewport: mapSubscription.subscribe,

  // Nobody calls these. Positions go out through `location/sendLocationUpdate.ts`, and that somebody types through
  // `chat/composer/typingSignal.ts`.
  sendMessage: (chatId: string, content: string) => wsService.emit('chat:sendMessage', { chatId, content }),
  markMessagesRead(chatId: string, messageIds: string[] = []) {
    if (messageIds.length) wsService.emit('chat:markRead', { chatId, messageIds })
  },
  sendTypingIndicator: (chatId: string, recipientId: string) =>
    wsService.emit('chat:typing', { chatId, recipientId }),
  stopTypingIndicator: (chatId: string) => wsService.emit('chat:stopTyping', { chatId }),
  updateLocation(
    latitude: number,
    longitude: number,
    accuracy: number,
    source: string,
    speed: number | null = null,
    heading: number | null = null,
    altitude: number | null = null,
  ) {
    const position = { latitude, longitude, accuracy, source, speed, heading, altitude }
    wsService.emit('location:update', position)
  },
}

import type { Server as HttpServer } from 'node:http'
import { Server, type DefaultEventsMap, type Socket } from 'socket.io'
import type { LiveEventPayload, ServerToClientEvents, ServiceEventName } from '../src/server/live/events'
import { isBlocked } from './friends/friendships'
import { forbidden, Refusal } from './refusal'
import { isAllowed, refuseLocked } from './routes'
import type { Session, State, User } from './state'
import { bearerOf, type Tokens } from './tokens'

export interface Caller {
  user: User
  session: Session
  /** The part of the map that this connection follows. */
  bounds?: Bounds
  /** The helpers that it follows wherever they go. */
  watched: Set<string>
}

interface Bounds {
  north: number
  south: number
  east: number
  west: number
}

interface Place {
  latitude: number
  longitude: number
}

export type LiveSocket = Socket<DefaultEventsMap, ServerToClientEvents, DefaultEventsMap, Caller>

/** The connections that have a chat open. */
export const roomOf = (chatId: string) => `chat:${chatId}`

/** The realtime socket: who is connected, and how events reach them. */
export function createLive(http: HttpServer, state: State, tokens: Tokens) {
  const io = new Server<DefaultEventsMap, ServerToClientEvents, DefaultEventsMap, Caller>(http)

  // These words make the client refresh its token.
  io.use((socket, next) => {
    const bearer = bearerOf(socket.handshake.headers)
    try {
      socket.data = { ...tokens.caller(socket.handshake.auth.token ?? bearer), watched: new Set() }
      next()
    } catch (error) {
      const expired = error instanceof Refusal && error.code === 'TOKEN_EXPIRED'
      next(new Error(expired ? 'jwt expired' : 'unauthorized'))
    }
  })

  io.on('connection', socket => {
    const { user, session } = socket.data
    void socket.join([`user:${user.id}`, `session:${session.sid}`])
  })

  /** Where administrators follow the helpers. Each connection is in the rooms of its account and of its sign-in. */
  const admins = io.of('/admin')
  admins.use((socket, next) => {
    const { token } = socket.handshake.auth
    try {
      const admin = tokens.admin(token)
      refuseLocked(admin)
      if (!isAllowed(admin, 'system_diagnostics')) throw forbidden()
      void socket.join([admin.id, token])
      next()
    } catch {
      next(new Error('unauthorized'))
    }
  })

  /** News of a helper. Two people of whom one has blocked the other never hear of each other. */
  function tellOf(
    helperId: string,
    event: ServiceEventName,
    news: object,
    isMeant: (caller: Caller) => boolean,
  ) {
    for (const socket of io.of('/').sockets.values()) {
      if (!isMeant(socket.data) || isBlocked(state, socket.data.user.id, helperId)) continue
      socket.emit(event, { helperId, ...news })
    }
  }

  return {
    io,

    /** Calls `listener` for every new connection. */
    onConnection(listener: (socket: LiveSocket, caller: Caller) => void) {
      io.on('connection', socket => listener(socket, socket.data))
    },

    to: (userId: string, event: ServiceEventName, payload: object) =>
      io.to(`user:${userId}`).emit(event, payload),

    toMany: (userIds: string[], event: ServiceEventName, payload: object) =>
      io.to(userIds.map(id => `user:${id}`)).emit(event, payload),

    /** To whoever has a chat open, perhaps but one person. */
    toRoom: (chatId: string, event: ServiceEventName, payload: LiveEventPayload, exceptUserId = '') =>
      io.to(roomOf(chatId)).except(`user:${exceptUserId}`).emit(event, payload),

    /** The same, and to one person wherever they are. */
    toRoomAnd: (chatId: string, userId: string, event: ServiceEventName, payload: object) =>
      io.to([roomOf(chatId), `user:${userId}`]).emit(event, payload),

    /** Whether somebody has a chat open. */
    isInRoom(userId: string, chatId: string) {
      const { rooms } = io.of('/').adapter
      return [...(rooms.get(roomOf(chatId)) ?? [])].some(id => rooms.get(`user:${userId}`)?.has(id))
    },

    /** From now on somebody has this chat open on none of their devices. */
    closeRoom: (userId: string, chatId: string) => io.in(`user:${userId}`).socketsLeave(roomOf(chatId)),

    toAll: (event: ServiceEventName, payload: object) => io.emit(event, payload),

    toAllBut: (userIds: string[], event: ServiceEventName, payload: object) =>
      io.except(userIds.map(id => `user:${id}`)).emit(event, payload),

    /** How a helper is, to everybody who follows the map. */
    toMap: (helperId: string, event: ServiceEventName, news: object = {}) =>
      tellOf(helperId, event, news, ({ bounds }) => !!bounds),

    /** Where a helper is: to themselves, and to those who watch them or have the place in sight. */
    toFollowers: (helperId: string, event: ServiceEventName, place: Place) =>
      tellOf(
        helperId,
        event,
        place,
        ({ user, watched, bounds }) =>
          user.id === helperId || watched.has(helperId) || (!!bounds && isWithin(bounds, place)),
      ),

    toAdmins: (event: ServiceEventName, payload: object) => admins.emit(event, payload),

    /** Closes what an administrator follows, by their id, or only that of one sign-in, by its token. */
    closeAdmin: (idOrToken: string) => admins.in(idOrToken).disconnectSockets(true),

    isConnected: (userId: string) => (io.of('/').adapter.rooms.get(`user:${userId}`)?.size ?? 0) > 0,

    /** Ends a sign-in: its tokens are refused and its sockets closed. */
    endSession(session: Session) {
      session.ended = true
      io.in(`session:${session.sid}`).disconnectSockets(true)
    },

    /** Ends all sign-ins of a user, perhaps but the one that asks. */
    endSessions(userId: string, except?: Session) {
      for (const session of state.sessions.values()) {
        if (session.user_id === userId && session !== except && !session.ended) this.endSession(session)
      }
    },
  }
}

function isWithin({ north, south, east, west }: Bounds, { latitude, longitude }: Place) {
  // A map that reaches across the 180th meridian ends further west than it begins.
  const between =
    west <= east ? west <= longitude && longitude <= east : west <= longitude || longitude <= east
  return between && south <= latitude && latitude <= north
}

export type Live = ReturnType<typeof createLive>

import { randomBytes } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { asRecord, parseJson } from '../../src/lib/unknown'
import type { Session, State, User } from '../state'
import { refusal } from './refusals'
import { statusOf } from './settings'
import { createSpeaker } from './speaker'

const relayPath = '/v1/realtime'
const protocol = 'kivrel.voice.v1'
const ticketPrefix = 'kivrel.voice.ticket.'
/** The client takes a ticket for up to 90 s, so clocks may differ by 45 s either way. */
const ticketMs = 45_000
/** The other side breaks its rules, or may not talk any more. */
const notAllowed = 1008

interface Caller {
  user: User
  session: Session
}

interface Ticket {
  caller: Caller
  expiresAt: number
  maxSeconds: number
}

/** What a test lays over what comes next. */
interface Overlay {
  ticket?: object
  session?: object
}

/** Carries live talks with the assistant: a plain websocket beside that of the application. */
export function createRelay(app: FastifyInstance, state: State) {
  const tickets = new Map<string, Ticket>()
  const sockets = new WebSocketServer({ noServer: true, handleProtocols: () => protocol })
  let overlay: Overlay = {}

  function mayTalk({ user, session }: Caller) {
    const { liveVoice, voiceConsent, authorized } = statusOf(state, user)
    const isSignedIn = state.sessions.get(session.sid)?.ended === false
    return isSignedIn && liveVoice.available && voiceConsent.current && authorized.voiceEnabled
  }

  /** A ticket is good for one talk. */
  function redeem({ headers }: IncomingMessage) {
    const offered = headers['sec-websocket-protocol']?.split(/, */) ?? []
    const name = offered.find(one => one.startsWith(ticketPrefix))?.slice(ticketPrefix.length) ?? ''
    const ticket = tickets.get(name)
    tickets.delete(name)
    return offered.includes(protocol) && ticket && Date.now() < ticket.expiresAt ? ticket : undefined
  }

  function talk(socket: WebSocket, { caller, maxSeconds }: Ticket) {
    const until = Date.now() + maxSeconds * 1000
    const tell = (event: object) => socket.send(JSON.stringify(event))
    const speaker = createSpeaker(tell)
    socket.on('close', speaker.end)
    socket.on('message', message => {
      // The microphone sends something fifty times a second.
      if (Date.now() >= until || !mayTalk(caller)) return socket.close(notAllowed)
      const event = asRecord(parseJson(String(message)))
      if (event.type === 'session.update') {
        tell({ type: 'session.updated', session: { ...asRecord(event.session), ...overlay.session } })
        delete overlay.session
      } else if (event.type === 'input_audio_buffer.append') {
        speaker.hear(Buffer.from(String(event.audio), 'base64'))
      } else if (event.type === 'response.cancel') speaker.endAnswer()
    })
  }

  app.server.on('upgrade', (request, socket, head) => {
    if (request.url !== relayPath) return
    const ticket = redeem(request)
    if (ticket) sockets.handleUpgrade(request, socket, head, opened => talk(opened, ticket))
    else socket.end('HTTP/1.1 401 Unauthorized\r\nConnection: close\r\n\r\n')
  })
  function reset() {
    overlay = {}
    sockets.clients.forEach(socket => socket.terminate())
  }
  // An open talk would keep the service from its end.
  app.addHook('preClose', async () => reset())

  return {
    /** What the client needs to begin a talk from a page of this origin. */
    admit(caller: Caller, origin: string) {
      if (!mayTalk(caller)) throw refusal('ASSISTANT_CONSENT_REQUIRED')
      const expiresAt = Date.now() + ticketMs
      const name = [32, 32].map(bytes => randomBytes(bytes).toString('base64url')).join('.')
      const ticket = {
        url: origin.replace(/^http/, 'ws') + relayPath,
        protocol,
        ticket: name,
        model: 'gpt-realtime',
        maxSeconds: 600,
        expiresAt: new Date(expiresAt).toISOString(),
        ...overlay.ticket,
      }
      delete overlay.ticket
      tickets.set(name, { caller, expiresAt, maxSeconds: ticket.maxSeconds })
      return ticket
    },

    /** For tests: members of the next ticket and the next confirmation, an event for all talks, or their end. */
    disturb({ event, close, ...next }: Overlay & { event?: object; close?: boolean }) {
      overlay = { ...overlay, ...next }
      for (const socket of sockets.clients) {
        if (event) socket.send(JSON.stringify(event))
        if (close) socket.close(notAllowed)
      }
    },
    reset,
  }
}

export type Relay = ReturnType<typeof createRelay>

import { Manager } from 'socket.io-client'
import { vi } from 'vitest'

const PACKET = { connect: 0, disconnect: 1, event: 2, ack: 3, refusal: 4 }

interface Packet {
  type: number
  data?: unknown
  id?: number
}

/** The real socket client, on a line whose other end the test holds. */
export function stubSocketServer() {
  /** The attempts to connect: the transport that each began with. */
  const attempts: unknown[] = []
  /** Messages that have reached the other end; a question comes with its number. */
  const sent: { event: string; payload: unknown; id?: number }[] = []
  /** The tokens that came with the handshakes. */
  const tokens: unknown[] = []
  let manager: { emitReserved(event: string, ...detail: unknown[]): void; engine: unknown }

  vi.spyOn(Manager.prototype, 'open').mockImplementation(function (this: Manager) {
    manager = this as never
    attempts.push(this.opts.transports?.[0])
    return this
  })
  vi.spyOn(Manager.prototype, '_packet').mockImplementation(({ type, data, id }: Partial<Packet>) => {
    if (type === PACKET.connect) tokens.push((data as { token: unknown }).token)
    if (type !== PACKET.event) return
    const [event, payload] = data as [string, unknown]
    sent.push({ event, payload, ...(id !== undefined && { id }) })
  })
  const send = (packet: Packet) => manager.emitReserved('packet', { nsp: '/', ...packet })

  return {
    attempts,
    sent,
    tokens,
    accept() {
      manager.emitReserved('open')
      send({ type: PACKET.connect, data: { sid: `socket ${tokens.length}` } })
    },
    refuse(message: string, meanwhile = () => {}) {
      manager.emitReserved('open')
      meanwhile()
      send({ type: PACKET.refusal, data: { message } })
    },
    fail: () => manager.emitReserved('error', new Error('websocket error')),
    lose: () => manager.emitReserved('close', 'transport close'),
    /** The phone has slept for so long that the connection is dead, and nobody has noticed yet. */
    dieAsleep: () => (manager.engine = { _hasPingExpired: () => true, close() {} }),
    closeByService: () => send({ type: PACKET.disconnect }),
    tell: (event: string, payload?: unknown) => send({ type: PACKET.event, data: [event, payload] }),
    answer: (reply: unknown, question = sent.at(-1)!) =>
      send({ type: PACKET.ack, id: question.id, data: [reply] }),
  }
}

export type SocketServerStub = ReturnType<typeof stubSocketServer>

import { codedError } from '@/lib/codedError'
import { limit } from '@/lib/limit'
import type { LiveSocket } from './connection'
import type { ClientEventName } from './events'

export interface AckOptions {
  /** How long to wait for the answer: 4 seconds if not given, and always between 0.1 and 30. */
  timeoutMs?: number
}

export type Acknowledgement = { success: true } & Record<string, unknown>

/** Sends an event and waits until the service has confirmed it. Every other ending is an error with a code. */
export function emitWithAcknowledgement(
  socket: LiveSocket | null,
  event: ClientEventName,
  payload: unknown,
  { timeoutMs }: AckOptions = {},
): Promise<Acknowledgement> {
  const patience = limit(timeoutMs || 4000, 100, 30_000)

  return new Promise((resolve, reject) => {
    const fail = (code: string, message: string, details?: unknown) =>
      reject(codedError(code, message, { details }))

    if (!socket?.connected) return fail('WS_ACK_DISCONNECTED', 'Socket is not connected')
    if (!event) return fail('WS_ACK_INVALID_EVENT', 'Socket acknowledgement requires an event')
    try {
      // The error comes when the time is over, and at once when the connection is lost.
      socket
        .timeout(patience)
        .emit(event, payload, (error: Error | null, reply?: Partial<Acknowledgement>) => {
          if (error && socket.connected)
            fail('WS_ACK_TIMEOUT', `Socket acknowledgement timed out after ${patience}ms`)
          else if (error) fail('WS_ACK_DISCONNECTED', 'Socket disconnected before acknowledgement')
          else if (reply?.success === true) resolve(reply as Acknowledgement)
          else fail(String(reply?.code || 'WS_ACK_REJECTED'), 'Server rejected socket event', reply ?? null)
        })
    } catch (error) {
      fail('WS_ACK_EMIT_FAILED', (error as Error).message || 'Socket event failed', error)
    }
  })
}

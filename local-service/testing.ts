import { io } from 'socket.io-client'
import { onTestFinished } from 'vitest'
import type { ClientEventName } from '../src/server/live/events'
import { idOf, type PersonKey } from './demo'
import { startService, type Options } from './startService'

interface Request {
  token?: string
  /** A form or upload goes out as it is, anything else as JSON. */
  body?: unknown
  headers?: Record<string, string>
}

/** A service of its own for the running test, closed when that ends. */
export async function serviceForTest(options: Partial<Options> = {}) {
  const service = await startService({ port: 0, ...options })
  onTestFinished(service.close)

  async function call(method: string, path: string, { token, body, headers }: Request = {}) {
    const asItIs = body === undefined || body instanceof FormData || body instanceof URLSearchParams
    const response = await fetch(`${service.origin}/api/v1${path}`, {
      method,
      headers: {
        ...(token && { Authorization: `Bearer ${token}` }),
        ...(!asItIs && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      body: asItIs ? body : JSON.stringify(body),
    })
    // Tests compare replies with what they expect; a type would only repeat that.
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    return { status: response.status, body: (await response.json()) as any }
  }

  /** The access token of a demo person. */
  async function signIn(key: PersonKey): Promise<string> {
    const account = { email: `${key}@kivrel.example`, password: 'Kivrel2026' }
    return (await call('POST', '/auth/login', { body: account })).body.data.accessToken
  }

  /** Signs an administrator in, and gives how they ask. */
  async function administrate(username = 'admin') {
    const account = { username, password: 'Kivrel-admin-2026', twoFactorCode: '123456' }
    const { token } = (await call('POST', '/admin/login', { body: account })).body
    return (method: string, path: string, body?: unknown) => call(method, path, { token, body })
  }

  /** Signs a demo person in and listens to what they are sent. */
  async function join(key: PersonKey) {
    const token = await signIn(key)

    const socket = io(service.origin, { auth: { token }, transports: ['websocket'] })
    onTestFinished(() => void socket.close())
    const events: [name: string, payload: unknown][] = []
    socket.onAny((name: string, payload: unknown) => events.push([name, payload]))

    /** Every event since the last question; the answer to a message of ours comes after all that was sent before. */
    async function heard() {
      await socket.emitWithAck('chat:sendMessage')
      return events.splice(0)
    }
    await heard()

    return {
      id: idOf(key),
      call: (method: string, path: string, body?: unknown) => call(method, path, { token, body }),
      /** Sends a message and gives its acknowledgement. */
      emit: (event: ClientEventName, payload: object) => socket.emitWithAck(event, payload),
      heard,
      leave: () => socket.close(),
    }
  }

  return { ...service, call, signIn, administrate, join }
}

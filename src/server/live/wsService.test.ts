import { beforeEach, describe, expect, it, vi } from 'vitest'
import { stubSocketServer, type SocketServerStub } from './testLine'
import type { wsService as WsService } from './wsService'

const errorReporter = vi.hoisted(() => ({ logMessage: vi.fn() }))
vi.mock('../reports/errorReporter', () => ({ errorReporter }))

const soundService = vi.hoisted(() => ({ play: vi.fn() }))
vi.mock('../sounds/soundService', () => ({ soundService }))

const authStore = vi.hoisted(() => ({
  replaceRefusedToken: vi.fn(),
  logoutRejectedSessionIfCurrent: vi.fn(),
}))
vi.mock('../auth/authStore', () => ({ useAuthStore: () => authStore }))

let line: SocketServerStub
let wsService: typeof WsService
let warnings: unknown[][]

beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  warnings = vi.spyOn(console, 'warn').mockImplementation(() => {}).mock.calls
  line = stubSocketServer()
  ;({ wsService } = await import('./wsService'))
  // The socket client comes with the first sign-in.
  wsService.connect('token')
  untilNextAttempt()
  wsService.disconnect()
  await vi.dynamicImportSettled()
  return () => {
    wsService.disconnect()
    vi.useRealTimers()
  }
})

/** Lets time pass until the next attempt to connect, and tells how long that was. */
function untilNextAttempt() {
  const start = Date.now()
  const attempts = line.attempts.length
  while (line.attempts.length === attempts && vi.getTimerCount()) vi.advanceTimersToNextTimer()
  return Date.now() - start
}

function connect(token = 'token') {
  wsService.connect(token)
  untilNextAttempt()
  line.accept()
}

/** How often each connection has been announced. */
function announcements() {
  const announced = vi.fn()
  wsService.on('socket:connected', announced)
  return announced.mock.calls
}

describe('reconnecting', () => {
  it('tries again after 2, 4, 1 and 8 seconds, then every 30, by changing transports', () => {
    wsService.connect('token')
    wsService.connect('token')
    const waits = [untilNextAttempt()]
    wsService.connect('token')
    for (let failures = 1; failures <= 7; failures++) {
      line.fail()
      waits.push(untilNextAttempt())
    }
    expect(waits).toEqual([100, 2000, 4000, 1000, 8000, 30_000, 30_000, 30_000])
    const [websocket, polling] = ['websocket', 'polling']
    expect(line.attempts).toEqual([
      ...[websocket, websocket, websocket],
      ...[polling, polling],
      ...[websocket, polling, websocket],
    ])

    line.accept()
    line.lose()
    untilNextAttempt()
    line.fail()
    expect(untilNextAttempt()).toBe(2000)
  })

  it.each([
    ['lost', 'lose', 2000],
    ['closed by the service', 'closeByService', 500],
  ] as const)('comes back after a connection was %s, and announces it once', (_, end, wait) => {
    const announced = announcements()
    connect()
    expect(wsService.isConnected).toBe(true)
    line[end]()
    expect(wsService.isConnected).toBe(false)
    expect(untilNextAttempt()).toBe(wait)
    line.accept()
    expect(announced).toEqual([[{ socketId: 'socket 1' }], [{ socketId: 'socket 2' }]])
  })

  it('waits no longer once the phone is used or online again', () => {
    connect()
    window.dispatchEvent(new Event('online'))
    expect(line.attempts).toHaveLength(1)
    for (const [target, event] of [
      [window, 'online'],
      [window, 'pageshow'],
      [document, 'visibilitychange'],
    ] as const) {
      line.lose()
      target.dispatchEvent(new Event(event))
      target.dispatchEvent(new Event(event))
      line.accept()
    }
    expect(line.attempts).toHaveLength(4)
    expect(vi.getTimerCount()).toBe(0)
  })

  it('connects anew once the phone is used again after the connection has died asleep', () => {
    connect()
    line.dieAsleep()
    document.dispatchEvent(new Event('visibilitychange'))
    expect(line.attempts).toHaveLength(2)
    line.accept()
    expect(wsService.isConnected).toBe(true)
  })

  it('connects anew at once for who knows that the connection is dead, and not again meanwhile', () => {
    connect()
    wsService.renew()
    wsService.renew()
    expect(line.attempts).toHaveLength(2)
    line.accept()
    expect(wsService.isConnected).toBe(true)
  })

  it('takes a new token for the next handshake and leaves an open connection alone', () => {
    connect('old')
    wsService.connect('new')
    line.lose()
    untilNextAttempt()
    line.accept()
    expect(line.tokens).toEqual(['old', 'new'])
    expect(wsService.socket?.io.opts.extraHeaders).toEqual({ Authorization: 'Bearer new' })
  })

  it('reports a long outage once, and tells when it is over', () => {
    wsService.connect('token')
    untilNextAttempt()
    for (let minutes = 0; minutes < 10; minutes += 0.5) {
      line.fail()
      untilNextAttempt()
    }
    expect(errorReporter.logMessage.mock.calls).toEqual([
      [
        'Канал реального времени не восстанавливается',
        'warning',
        {
          ...{ source: 'frontend', category: 'Realtime', deviceOnline: true, reason: 'websocket error' },
          ...{ attempts: 9, outageSeconds: 135 },
        },
      ],
    ])
    line.accept()
    expect(warnings.at(-1)).toEqual(['Связь реального времени восстановлена через 495 с'])
  })
})

describe('a refused token', () => {
  const renewTo = (token: string) =>
    authStore.replaceRefusedToken.mockImplementation(async () => {
      wsService.connect(token)
      return token
    })
  beforeEach(() => void authStore.replaceRefusedToken.mockReset())
  const refused = async () => {
    line.refuse('jwt expired')
    await vi.dynamicImportSettled()
  }

  it('is renewed, and the new one connects at once', async () => {
    wsService.connect('old')
    untilNextAttempt()
    renewTo('new')
    await refused()
    line.accept()
    expect(line.tokens).toEqual(['old', 'new'])
    expect(vi.getTimerCount()).toBe(0)
  })

  it('is not renewed once more when that has happened during the handshake', () => {
    wsService.connect('old')
    untilNextAttempt()
    line.refuse('jwt expired', () => wsService.connect('new'))
    expect(untilNextAttempt()).toBe(100)
    line.accept()
    expect(line.tokens).toEqual(['old', 'new'])
    expect(authStore.replaceRefusedToken).not.toHaveBeenCalled()
  })

  it('is not renewed again and again when the new one is refused too', async () => {
    wsService.connect('old')
    untilNextAttempt()
    renewTo('new')
    await refused()
    await refused()
    expect(authStore.replaceRefusedToken).toHaveBeenCalledTimes(1)
    expect(untilNextAttempt()).toBe(4000)
    await refused()
    expect(authStore.replaceRefusedToken).toHaveBeenCalledTimes(2)
  })

  it.each([
    ['brings nothing', async () => null],
    ['fails', async () => Promise.reject(new Error('no network'))],
  ])('is tried again later when its renewal %s', async (_, renewal) => {
    wsService.connect('old')
    untilNextAttempt()
    line.fail()
    untilNextAttempt()
    line.fail()
    untilNextAttempt()
    authStore.replaceRefusedToken.mockImplementation(renewal)
    await refused()
    expect(untilNextAttempt()).toBe(6000)
    expect(authStore.logoutRejectedSessionIfCurrent).not.toHaveBeenCalled()
  })

  it('ends the sign-in when its renewal is refused', async () => {
    wsService.connect('old')
    untilNextAttempt()
    authStore.replaceRefusedToken.mockRejectedValue({ response: { status: 403 } })
    authStore.logoutRejectedSessionIfCurrent.mockImplementation(async () => wsService.disconnect())
    await refused()
    expect(authStore.logoutRejectedSessionIfCurrent).toHaveBeenCalledExactlyOnceWith('old')
    expect(vi.getTimerCount()).toBe(0)
  })

  it('leaves the next person alone when its renewal ends after a sign-out', async () => {
    let endOfAnnas = (_: null) => {}
    authStore.replaceRefusedToken.mockReturnValueOnce(new Promise(resolve => (endOfAnnas = resolve)))
    wsService.connect('Anna')
    untilNextAttempt()
    await refused()
    wsService.disconnect()

    connect('Igor')
    line.lose()
    window.dispatchEvent(new Event('online'))
    expect(line.attempts).toHaveLength(3)
    authStore.replaceRefusedToken.mockReturnValueOnce(new Promise(() => {}))
    await refused()
    endOfAnnas(null)
    await vi.dynamicImportSettled()
    expect(authStore.replaceRefusedToken).toHaveBeenCalledTimes(2)
    expect(vi.getTimerCount()).toBe(0)
  })
})

describe('a sign-out', () => {
  it.each([
    ['before the first connection', () => wsService.connect('Anna')],
    [
      'while waiting for the next attempt',
      () => {
        connect('Anna')
        line.lose()
      },
    ],
    ['while connected', () => connect('Anna')],
  ])('%s ends everything, until somebody else signs in', (_, live) => {
    wsService.emit('chat:join', { chatId: 'a' })
    void wsService.emit('map:join', { protocol: 2 })
    live()
    wsService.disconnect()
    expect(wsService.socket).toBeNull()
    expect(wsService.isConnected).toBe(false)
    expect(vi.getTimerCount()).toBe(0)

    line.sent.length = 0
    const announced = announcements()
    connect('Igor')
    expect(line.tokens.at(-1)).toBe('Igor')
    expect(line.sent).toEqual([])
    expect(announced).toHaveLength(1)
  })
})

describe('listening', () => {
  it('ends with the sign-in', () => {
    const heard = vi.fn()
    wsService.on('friend_online', heard)
    connect('Anna')
    wsService.disconnect()
    connect('Igor')
    line.tell('friend_online')
    expect(heard).not.toHaveBeenCalled()
  })

  it('calls every handler once, whatever happened to the connection since', () => {
    const heard = vi.fn()
    wsService.on('friend_online', heard)
    wsService.on('friend_online', heard)
    connect()
    wsService.on('friend_online', heard)
    line.lose()
    untilNextAttempt()
    line.accept()
    line.tell('friend_online', 1)
    expect(heard.mock.calls).toEqual([[1]])

    const other = vi.fn()
    wsService.on('friend_online', other)
    wsService.off('friend_online', heard)
    line.tell('friend_online', 2)
    wsService.off('friend_online')
    line.tell('friend_online', 3)
    expect(heard).toHaveBeenCalledTimes(1)
    expect(other.mock.calls).toEqual([[2]])
  })

  it('keeps its own names to itself, and a broken handler from the others', () => {
    const announced = announcements()
    wsService.on('notification:new', () => {
      throw new Error('broken')
    })
    const heard = vi.fn()
    wsService.on('notification:new', heard)
    connect()
    line.tell('socket:connected')
    expect(announced).toHaveLength(1)
    line.tell('notification', { id: 1 })
    expect(heard.mock.calls).toEqual([[{ notification: { id: 1 } }]])
  })

  it('lets good and bad news be heard', () => {
    connect()
    for (const event of ['helpRequest:completed', 'rating:new', 'response:cancelled']) line.tell(event)
    expect(soundService.play.mock.calls).toEqual([['success'], ['success'], ['error']])
  })
})

describe('sending', () => {
  const bounds = { north: 55, south: 54, east: 21, west: 20 }

  it('enters the rooms of before on every connection, then announces it', () => {
    wsService.emit('global_chat:join', { globalChatId: 'g' })
    wsService.emit('chat:join', { chatId: 7 })
    wsService.emit('chat:join', { chatId: 8 })
    wsService.emit('chat:leave', { chatId: 8 })
    wsService.emit('chat:typing', { chatId: 7 })
    wsService.emitWithAck('chat:join', { chatId: 9 }, { rememberIntent: false }).catch(() => {})
    void wsService.emit('map:join', { protocol: 2, bounds })
    wsService.on('socket:connected', () => wsService.emit('location:update'))

    connect()
    const first = line.sent.splice(0)
    expect(first.map(({ event, payload }) => [event, payload])).toEqual([
      ['chat:join', { chatId: '7' }],
      ['global_chat:join', { globalChatId: 'g' }],
      ['map:join', { protocol: 2, bounds }],
      ['location:update', undefined],
    ])

    line.lose()
    warnings.length = 0
    wsService.emit('map:leave')
    expect(warnings).toEqual([])
    untilNextAttempt()
    line.accept()
    expect(line.sent.map(({ event }) => event)).toEqual(['chat:join', 'global_chat:join', 'location:update'])
  })

  it('never sends later what a connection that died asleep has swallowed', async () => {
    connect()
    line.dieAsleep()
    const lost = wsService.emitWithAck('location:update', {})
    line.lose()
    await expect(lost).rejects.toMatchObject({ code: 'WS_ACK_DISCONNECTED' })
    untilNextAttempt()
    line.accept()
    expect(line.sent).toEqual([])
  })
})

/*
 * Steers a running service through its test controls and checks that ordinary callers feel the
 * effect. A case takes a service of its own from `controlledService`, arranges faults, socket
 * rules, tokens or records with `control`, then asks as a client would and compares the replies.
 * Some cases also read `state` directly, which spares a request that a fault could meet. Order
 * matters: a fault counts from the moment it is added, so what must not meet it is asked before.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createConnection } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { io } from 'socket.io-client'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { idOf, type PersonKey } from '../demo'
import { serviceForTest } from '../testing'

const page = '<h1>Kivrel</h1>'
const script = '/* application */'.repeat(200) // long enough to be compressed

async function controlledService() {
  const clientDir = mkdtempSync(join(tmpdir(), 'kivrel-'))
  // Registered before the service's own closing. Vitest runs these callbacks last to first, so the
  // directory goes only after the service has closed.
  onTestFinished(() => rmSync(clientDir, { recursive: true }))
  writeFileSync(join(clientDir, 'index.html'), page)
  writeFileSync(join(clientDir, 'app.js'), script)
  const service = await serviceForTest({ testControls: true, clientDir })

  /** A test control; its reply must be a success. */
  async function control(method: string, path: string, body?: object) {
    const headers = { 'Content-Type': 'application/json' }
    const reply = await fetch(`${service.origin}/__test/${path}`, {
      method,
      headers,
      body: JSON.stringify(body),
    })
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    const result = (await reply.json()) as any
    if (!reply.ok) throw new Error(JSON.stringify(result))
    return result
  }

  /** Connects somebody's socket, or fails with the words of the refusal. */
  async function connect(user: PersonKey) {
    const auth = { token: await service.signIn(user) }
    // Only WebSocket, so the first request is already the handshake that a fault or a refusal
    // meets. Without reconnection a closed socket stays closed.
    const socket = io(service.origin, {
      auth,
      transports: ['websocket'],
      reconnection: false,
      forceNew: true,
    })
    onTestFinished(() => void socket.close())
    await new Promise<void>((resolve, reject) => socket.on('connect', resolve).on('connect_error', reject))
    // `closed` gives the reason that Socket.IO names for the end. It sits in an object because an
    // async function that returned the bare promise would wait for the disconnect itself.
    return { socket, closed: new Promise(resolve => socket.on('disconnect', resolve)) }
  }

  return { ...service, control, connect }
}

/** Whether something comes in time. */
const within = (ms: number, promise: Promise<unknown>) =>
  Promise.race([promise.then(() => true), new Promise(resolve => setTimeout(resolve, ms, false))])

it('exists only when asked for', async () => {
  const { origin } = await serviceForTest()
  expect((await fetch(`${origin}/__test/state`)).status).toBe(404)
})

describe('a fault', () => {
  const lost = 'no reply'

  /** Asks for a friendship: 200 the first time that the service takes it in, 409 from then on. */
  async function faultyService(fault: object) {
    const { origin, control, signIn, state } = await controlledService()
    const headers = { Authorization: `Bearer ${await signIn('anna')}`, 'Content-Type': 'application/json' }
    // `fault` is spread last, so a case can put its own path in place of this one.
    const { id } = await control('POST', 'faults', { path: '/api/v1/friends/request', ...fault })
    const ask = () =>
      fetch(`${origin}/api/v1/friends/request`, {
        method: 'POST',
        headers,
        body: JSON.stringify({ friend_id: idOf('pavel') }),
      })
    const isTaken = () => [...state.friendships.values()].some(({ friend_id }) => friend_id === idOf('pavel'))
    return { origin, control, id, ask, isTaken }
  }

  // The second answer tells whether the service took in the first request. Without `run` the fault
  // answers in its place, so 503 is followed by 200; with `run` the friendship is made behind the
  // false reply, so 500 is followed by 409. One request spends a fault unless `times` says
  // otherwise, and with 0 it still answers the fourth. The path must fit as a whole:
  // `/api/v1/friends` leaves `/api/v1/friends/request` alone.
  it.each([
    { fault: { status: 503 }, replies: [503, 200] },
    { fault: { status: 500, run: true }, replies: [500, 409] },
    { fault: { cut: true }, replies: [lost, 200] },
    { fault: { cut: true, run: true }, replies: [lost, 409] },
    { fault: { status: 502, times: 2 }, replies: [502, 502, 200] },
    { fault: { status: 429, times: 0 }, replies: [429, 429, 429, 429] },
    { fault: { status: 500, method: 'GET' }, replies: [200] },
    { fault: { status: 500, path: '/api/v1/friends' }, replies: [200] },
    { fault: { status: 500, path: '/api/*/friends/*' }, replies: [500] },
  ])('$fault gives $replies', async ({ fault, replies }) => {
    const { ask } = await faultyService(fault)
    const given = []
    for (const _ of replies) given.push((await ask().catch(() => undefined))?.status ?? lost)
    expect(given).toEqual(replies)
  })

  it('sends a stray byte before it cuts, or browsers would repeat the request by themselves', async () => {
    const { origin } = await faultyService({ cut: true })
    // A bare connection shows the byte that fetch would hide behind its error. `text` resolves
    // only when the service closes its end. No token is needed, as the fault cuts before the
    // request is taken in.
    const connection = createConnection(Number(new URL(origin).port), '127.0.0.1')
    connection.write('GET /api/v1/friends/request HTTP/1.1\r\nHost: localhost\r\n\r\n')
    expect(await text(connection)).toHaveLength(1)
  })

  it('replaces a reply by any text', async () => {
    const { ask } = await faultyService({ run: true, body: '{"success": tr' })
    expect(await (await ask()).text()).toBe('{"success": tr')
  })

  it('gives half a reply, or the reply to somebody else', async () => {
    const { origin, control, signIn } = await controlledService()
    const ask = async (person: PersonKey) => {
      const headers = { Authorization: `Bearer ${await signIn(person)}` }
      return (await fetch(`${origin}/api/v1/auth/me`, { headers })).text()
    }
    // Taken before any fault, as the measure for both: `slice` drops the fraction of an odd length
    // (101 characters give 50), and Igor later gets the whole text although Anna's last reply was
    // halved.
    const annas = await ask('anna')
    await control('POST', 'faults', { path: '/api/v1/auth/me', run: true, half: true })
    expect(await ask('anna')).toBe(annas.slice(0, annas.length / 2))
    await control('POST', 'faults', { path: '/api/v1/auth/me', run: true, foreign: true })
    expect(await ask('igor')).toBe(annas)
  })

  it('lets a request arrive twice', async () => {
    // The client hears the answer to the second arrival, which finds the friendship that the first
    // one made.
    const { ask } = await faultyService({ twice: true, run: true })
    expect((await ask()).status).toBe(409)
  })

  it.each([
    { run: false, before: false },
    { run: true, before: true },
  ])('holds a reply until it is removed; taken in before: $run', async ({ run, before }) => {
    const { control, id, ask, isTaken } = await faultyService({ hold: true, run })
    const reply = ask()
    expect(await within(50, reply)).toBe(false)
    // Polled, since with `run` the service takes the request in at its own pace. Without it the
    // friendship must still be missing here and appears only after the removal.
    await expect.poll(isTaken).toBe(before)

    await control('DELETE', `faults/${id}`)

    expect((await reply).status).toBe(200)
    expect(isTaken()).toBe(true)
  })

  it('delays a reply, or only its body', async () => {
    // fetch resolves at the headers, so the two delays show apart: nothing after 60 ms of the
    // first 80, then the headers, then nothing after 60 ms of the 80 before the body.
    const { ask } = await faultyService({ delayMs: 80, bodyDelayMs: 80 })
    const reply = ask()
    expect(await within(60, reply)).toBe(false)
    const body = (await reply).json()
    expect(await within(60, body)).toBe(false)
    expect(await body).toMatchObject({ success: true })
  })

  it("applies to the client's own files", async () => {
    const { origin, control } = await controlledService()
    const get = async (path: string) => {
      const reply = await fetch(origin + path)
      return [reply.status, await reply.text()]
    }
    // Faults on one path are spent in the order they were added: the first request meets only the
    // delay, the second gets `broken`, the third finds neither.
    await control('POST', 'faults', { path: '/app.js', bodyDelayMs: 20 })
    await control('POST', 'faults', { path: '/app.js', run: true, body: 'broken' })
    // `/map` is no file in the client's directory, so once its fault is spent the path gives
    // `index.html`.
    await control('POST', 'faults', { path: '/map', status: 502, body: '<h1>Bad gateway</h1>' })

    expect(await get('/app.js')).toEqual([200, script])
    expect(await get('/app.js')).toEqual([200, 'broken'])
    expect(await get('/app.js')).toEqual([200, script])
    expect(await get('/map')).toEqual([502, '<h1>Bad gateway</h1>'])
    expect(await get('/map')).toEqual([200, page])
  })
})

describe('sockets', () => {
  it('are closed by the service, lose their connection or are refused', async () => {
    const { control, connect } = await controlledService()
    const anna = await connect('anna')
    const igor = await connect('igor')

    // The client can tell the two ends apart: `io server disconnect` is announced by the service,
    // while `transport close` means that the connection went without a word.
    await control('POST', 'sockets', { action: 'disconnect', user: 'anna' })
    expect(await anna.closed).toBe('io server disconnect')
    expect(igor.socket.connected).toBe(true)
    await control('POST', 'sockets', { action: 'cut' })
    expect(await igor.closed).toBe('transport close')

    // The later word wins for Igor alone, so Anna is refused with this message and he gets in. The
    // `accept` without a user then lifts the refusal for everybody.
    await control('POST', 'sockets', { action: 'refuse', message: 'jwt expired' })
    await control('POST', 'sockets', { action: 'accept', user: 'igor' })
    await expect(connect('anna')).rejects.toThrow('jwt expired')
    await connect('igor')
    await control('POST', 'sockets', { action: 'accept' })
    await connect('anna')
  })

  it('can be kept from connecting at all', async () => {
    const { control, connect } = await controlledService()
    // A handshake begins as an HTTP request, so a fault on its path can answer it. The client
    // reports no status, just `websocket error`; the fault is then spent and the second attempt
    // connects.
    await control('POST', 'faults', { path: '/socket.io/', status: 502 })
    await expect(connect('anna')).rejects.toThrow('websocket error')
    await connect('anna')
  })
})

it('starts anew with a reset', async () => {
  const { origin, call, control, connect, signIn, state } = await controlledService()
  const [token, { closed }] = [await signIn('anna'), await connect('igor')]
  const admin = await control('POST', 'session', { admin: 'admin' })
  const ask = (token: string) =>
    call('POST', '/friends/request', {
      token,
      body: { friend_id: idOf('pavel') },
      headers: { 'Idempotency-Key': 'once' },
    })
  const first = (await ask(token)).body.data
  expect((await ask(token)).body.data).toEqual(first)
  await control('PATCH', 'state/config', { requestsPaused: true })
  await control('POST', 'sockets', { action: 'refuse' })
  await control('POST', 'faults', { path: '/api/v1/*', status: 500, times: 0 })
  await control('POST', 'faults', { path: '/api/v1/auth/register', hold: true })
  const newcomer = {
    full_name: 'Вера Ким',
    phone: '+79112223344',
    email: 'vera@kivrel.example',
    password: 'Dorogi39',
  }
  const waiting = call('POST', '/auth/register', { body: newcomer })
  // The reset must not overtake the request. Until that has arrived with its body, the callback
  // throws and is tried again.
  await vi.waitFor(async () => {
    const arrived = await control('GET', 'received?path=/api/v1/auth/register')
    expect(arrived[0].body).toEqual(newcomer)
  })

  await control('POST', 'reset')

  // A held request is cut, not let through, so the newcomer does not get into the fresh state.
  await expect(waiting).rejects.toThrow('fetch failed')
  expect(await closed).toBe('io server disconnect')
  expect(await control('GET', 'received')).toEqual([])
  // The signature still holds, as the key lasts as long as the service; the session went with the
  // old state.
  expect((await call('GET', '/auth/me', { token })).body.code).toBe('SESSION_REVOKED')
  expect((await call('GET', '/admin/profile', { token: admin.token })).status).toBe(401)
  expect([...state.users.values()].map(user => user.full_name)).not.toContain(newcomer.full_name)
  expect([state.requests.size, state.notifications.size, state.config.requestsPaused]).toEqual([0, 0, false])
  // Connecting and signing in work again, so the refusal and the faults are gone. The same
  // idempotency key now makes a new request, so the remembered answer is gone too.
  await connect('anna')
  expect((await ask(await signIn('anna'))).body.data.id).not.toBe(first.id)

  await control('POST', 'reset', { seed: 'demo' })
  expect(state.requests.size).toBe(2)
  expect((await fetch(`${origin}/`)).status).toBe(200)
})

it('records what arrives, also when a fault answers', async () => {
  const { call, control, connect, signIn } = await controlledService()
  const body = { helpful: 'да' }
  const token = await signIn('anna')
  await control('DELETE', 'received')
  // Just enough for the log and the upload: Igor's sign-in fits the pattern too, but comes third
  // and passes.
  await control('POST', 'faults', { path: '/api/v1/*/*', status: 503, body: {}, times: 2 })
  await call('POST', '/push/client-log?attempt=1', { token, body })
  const form = new FormData()
  form.append('avatar', new Blob(['GIF89a'], { type: 'image/gif' }), 'me.gif')
  await call('POST', '/upload/avatar', { token, body: form })
  const { socket } = await connect('igor')
  // The acknowledgement comes after the message was recorded, so the list is complete when it is
  // read.
  await socket.emitWithAck('map:leave')
  await socket.emitWithAck('city_chat:join', { cityChatId: 'any' })

  const at = expect.stringMatching(/Z$/)
  expect(await control('GET', 'received?path=/api/v1/*/client-log&method=POST')).toEqual([
    {
      kind: 'http',
      at,
      method: 'POST',
      path: '/api/v1/push/client-log',
      query: { attempt: '1' },
      headers: expect.objectContaining({ 'content-type': 'application/json' }),
      body,
      rawBody: JSON.stringify(body),
      event: null,
      user: 'anna',
      status: 503,
    },
  ])
  const [, upload, , ...messages] = await control('GET', 'received') // between them is Igor's sign-in
  expect(upload).toMatchObject({ status: 503, body: null, rawBody: expect.stringContaining('GIF89a') })
  expect(messages).toMatchObject([
    { kind: 'socket', at, event: 'map:leave', body: null, user: 'igor' },
    { kind: 'socket', at, event: 'city_chat:join', body: { cityChatId: 'any' }, user: 'igor' },
  ])
})

it('signs people in with tokens that expire or end as told', async () => {
  const { call, control, connect, signIn } = await controlledService()
  const codeOf = async (token: string) => (await call('GET', '/auth/me', { token })).body.code
  // An `expiresIn` of -1 makes an access token that ended a second ago; the refresh token keeps
  // its usual lifetime and can still be exchanged.
  const { accessToken, refreshToken } = await control('POST', 'session', { user: 'anna', expiresIn: -1 })
  expect(await codeOf(accessToken)).toBe('TOKEN_EXPIRED')
  const refresh = () => call('POST', '/auth/refresh', { body: { refreshToken } })
  const next = (await refresh()).body.data.accessToken
  expect(await codeOf(next)).toBeUndefined()

  const [igor, { closed }] = [await signIn('igor'), await connect('anna')]
  await control('POST', 'tokens', { action: 'expire', user: 'anna' })
  expect([await codeOf(next), await codeOf(igor)]).toEqual(['TOKEN_EXPIRED', undefined])
  await control('POST', 'tokens', { action: 'end' })
  // Anna's token counts as expired even after her sessions end, because expiry is checked before
  // the session. Igor's had not expired, so it shows the revoked session.
  expect([await codeOf(next), await codeOf(igor)]).toEqual(['TOKEN_EXPIRED', 'SESSION_REVOKED'])
  expect(await closed).toBe('io server disconnect')
})

it('changes records and sends any event', async () => {
  const { control, connect } = await controlledService()
  const { users } = await control('GET', 'state')
  await control('PATCH', `state/users/${users[0].id}`, { phone_verified: false })
  expect((await control('GET', 'state')).users[0]).toEqual({ ...users[0], phone_verified: false })

  const { socket } = await connect('anna')
  const heard = new Promise(resolve => socket.on('call:incoming', resolve))
  await control('POST', 'emit', { to: 'anna', event: 'call:incoming', payload: { callId: 7 } })
  expect(await heard).toEqual({ callId: 7 })
})

import { io } from 'socket.io-client'
import { expect, it, onTestFinished } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

it('shows what phones are located by, until it is rolled back', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('kirill')
  const map = async (query = '') => (await ask('GET', `/cell-fingerprint/map?limit=500${query}`)).body
  const { count, points } = await map()
  expect(points).toHaveLength(count)
  expect(points[0]).not.toHaveProperty('voters')
  const { stats } = (await ask('GET', '/cell-fingerprint/stats')).body
  const { independent, legacy, other } = stats.verificationBreakdown
  expect([stats.totalCells, stats.verifiedCells]).toEqual([count, independent + legacy + other])

  const [abroad] = (await map('&outside=1')).points
  const wrong = { modality: 'cell', fingerprintKey: abroad.cellKey }
  expect((await ask('POST', '/admin/fingerprints/rollback', wrong)).status).toBe(200)
  expect((await ask('POST', '/admin/fingerprints/rollback', wrong)).status).toBe(404)
  expect((await map()).count).toBe(count - 1)
})

it('shows operators where people are, and what their phones only claim', async () => {
  const { join, administrate } = await serviceForTest()
  const [igor, ask] = [await join('igor'), await administrate('kirill')]
  const find = async () => {
    const { body } = await ask('GET', '/admin/users/online')
    return body.users.find(({ id }: { id: string }) => id === igor.id)
  }
  const good = { latitude: 54.7, longitude: 20.5 }
  await igor.emit('location:update', { ...good, speed: 12, warningPoints: 4 })
  expect(await find()).toMatchObject({
    last_location_speed: 12,
    location_trusted: true,
    location_fresh: true,
  })

  await igor.emit('location:update', { latitude: 1, longitude: 2, isSpoofed: true, warningPoints: 60 })
  expect(await find()).toMatchObject({
    last_location_lat: good.latitude,
    reported_location_lat: 1,
    location_trusted: false,
    location_is_spoofed: true,
    location_warning_points: 60,
  })

  await igor.emit('location:update', good)
  expect(await find()).toMatchObject({ reported_location_lat: null, location_trusted: true })
})

it('tells operators how helpers move, until they sign out', async () => {
  const { origin, call, join } = await serviceForTest()
  const account = { username: 'kirill', password: 'Kivrel-admin-2026' }
  const { token } = (await call('POST', '/admin/login', { body: account })).body
  const listen = (token: string) => {
    const socket = io(`${origin}/admin`, { auth: { token }, transports: ['websocket'], forceNew: true })
    onTestFinished(() => void socket.close())
    return socket
  }
  const [igor, anna] = [await join('igor'), await join('anna')]
  const socket = listen(token)
  await new Promise<void>(resolve => socket.once('connect', resolve))

  const heard = new Promise(resolve => socket.once('helpers:position_update', resolve))
  const place = { latitude: 54.7, longitude: 20.5 }
  await anna.emit('location:update', place) // she isn't ready to help
  await igor.emit('location:update', { ...place, isSpoofed: true })
  await igor.emit('location:update', { ...place, accuracy: 7 })
  expect(await heard).toMatchObject({ helperId: idOf('igor'), ...place, accuracy: 7, isSpoofed: false })

  const closed = new Promise(resolve => socket.once('disconnect', resolve))
  await call('POST', '/admin/logout', { token })
  await closed
  const refused = await new Promise<Error>(resolve => listen(token).once('connect_error', resolve))
  expect(refused.message).toBe('unauthorized')
})

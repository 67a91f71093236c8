/*
 * Follows one page through lost and refused connections while the test holds its clock. Successes
 * and attempts are counted apart: the page counts each 'socket:connected', the test each WebSocket
 * that is opened.
 */
import { stopTime } from './letPass'
import { expect, test } from './road'

test('a lost connection comes back on its own and goes on where it was', async ({
  context,
  openRoad,
  service,
}) => {
  await context.clock.install()
  const page = await openRoad()
  let attempts = 0
  page.on('websocket', () => attempts++)
  await page.evaluate(async () => {
    Object.assign(globalThis, { connections: 0 })
    road.wsService.on('socket:connected', () => (globalThis as unknown as Counted).connections++)
    await road.auth.checkAuth()
    await new Promise<void>(resolve => road.wsService.on('socket:connected', () => resolve()))
    const bounds = { north: 55, south: 54, east: 21, west: 20 }
    await road.wsService.subscribeMapViewport({ protocol: 2, bounds })
  })
  const connections = () => page.evaluate(() => (globalThis as unknown as Counted).connections)
  const isConnected = () => page.evaluate(() => road.wsService.isConnected)
  const mapSubscriptions = async () =>
    (await service.received({ kind: 'socket' })).filter(({ event }) => event === 'map:join').length
  expect(await connections()).toBe(1)
  expect(await mapSubscriptions()).toBe(1)
  await stopTime(page)

  // In the first round there must still be 1 attempt after 499 ms, and the 500th brings connection
  // 2. In the second, 1999 ms pass with 2 attempts before connection 3. Each new connection has to
  // join the map again.
  for (const [before, { action, waits }] of [
    { action: 'disconnect', waits: 500 },
    { action: 'cut', waits: 2000 },
  ].entries()) {
    await service.sockets(action as 'disconnect' | 'cut')
    await expect.poll(isConnected).toBe(false)
    await page.clock.runFor(waits - 1)
    expect(attempts, action).toBe(before + 1)
    await page.clock.runFor(1)
    await expect.poll(connections, action).toBe(before + 2)
    await expect.poll(mapSubscriptions).toBe(before + 2)
  }

  await service.sockets('refuse', undefined, 'busy')
  await service.sockets('disconnect')
  await expect.poll(isConnected).toBe(false)
  // Listening starts before time moves on, or the message could be missed.
  const refused = page.waitForEvent('console', message => message.text().includes('connect error'))
  await page.clock.runFor(500)
  await refused
  await service.sockets('accept')
  expect(await connections()).toBe(3)
  // The refused attempt was the fourth. The next comes within these 2000 ms and succeeds, which
  // makes 4 connections out of 5 attempts; the ten seconds after it must add none.
  await page.clock.runFor(2000)
  await expect.poll(connections).toBe(4)
  await page.clock.runFor(10_000)
  expect([await connections(), attempts]).toEqual([4, 5])
})

interface Counted {
  connections: number
}

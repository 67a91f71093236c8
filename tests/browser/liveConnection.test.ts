import { expect, test } from './road'

test(
  'a lost connection comes back on its own and goes on where it was',
  { tag: '@timed' },
  async ({ openRoad, service }) => {
    const page = await openRoad()
    await page.evaluate(async () => {
      const times: number[] = []
      road.wsService.on('socket:connected', () => times.push(performance.now()))
      Object.assign(globalThis, { times })
      await road.auth.checkAuth()
      await new Promise<void>(resolve => road.wsService.on('socket:connected', () => resolve()))
      const bounds = { north: 55, south: 54, east: 21, west: 20 }
      await road.wsService.subscribeMapViewport({ protocol: 2, bounds })
    })
    const connections = () => page.evaluate(() => (globalThis as unknown as { times: number[] }).times)
    const mapSubscriptions = async () =>
      (await service.received({ kind: 'socket' })).filter(({ event }) => event === 'map:join').length
    expect(await connections()).toHaveLength(1)
    expect(await mapSubscriptions()).toBe(1)

    for (const { action, waits } of [
      { action: 'disconnect', waits: 500 },
      { action: 'cut', waits: 2000 },
    ] as const) {
      const before = await connections()
      const now = await page.evaluate(() => performance.now())
      await service.sockets(action)
      await expect.poll(connections).toHaveLength(before.length + 1)
      const waited = (await connections()).at(-1)! - now
      expect(waited, action).toBeGreaterThan(waits - 50)
      expect(waited, action).toBeLessThan(waits + 1000)
      await expect.poll(mapSubscriptions).toBe(before.length + 1)
    }

    await service.sockets('refuse', undefined, 'busy')
    await service.sockets('disconnect')
    await page.waitForTimeout(1000) // the first attempt after half a second is refused
    expect(await connections()).toHaveLength(3)
    await service.sockets('accept')
    await expect.poll(connections).toHaveLength(4)
    await page.waitForTimeout(300)
    expect(await connections()).toHaveLength(4)
  },
)

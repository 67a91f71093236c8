import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import { distanceMeters } from '../../src/lib/distanceMeters'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'
import { place } from '../town/places'

it('gives pages a position of their own in a demonstration only', async () => {
  const clientDir = mkdtempSync(join(tmpdir(), 'kivrel-'))
  onTestFinished(() => rmSync(clientDir, { recursive: true }))
  writeFileSync(join(clientDir, 'index.html'), '<head><script></script></head>')
  const [demo, usual] = await Promise.all(
    [true, false].map(demonstration => serviceForTest({ clientDir, demonstration })),
  )
  const text = async (address: string) => (await fetch(address)).text()

  for (const path of ['/', '/map']) {
    expect(await text(demo!.origin + path)).toMatch(
      /^<head><script src="\/demo\/position.js"><\/script><script>/,
    )
    expect(await text(usual!.origin + path)).toBe('<head><script></script></head>')
  }
  expect((await fetch(`${usual!.origin}/demo/position.js`)).status).toBe(404)
  expect(await text(`${demo!.origin}/demo/position.js`)).toContain('geolocation')
})

it.each([
  ['igor', 2],
  ['anna', 1],
] as const)('has %s stand at place %i', async (person, number) => {
  const { origin } = await serviceForTest({ demonstration: true })
  const { latitude, longitude } = place(number)
  const reply = await fetch(`${origin}/demo/position?user=${idOf(person)}`)
  expect(await reply.json()).toEqual({ latitude, longitude, accuracy: 8, speed: 0, heading: null })
})

it('drives along the planned way while somebody is guided, and stays at its end', async () => {
  const { origin, call } = await serviceForTest({ demonstration: true })
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const ask = async (driving: number) => {
    const reply = await fetch(`${origin}/demo/position?user=${idOf('igor')}&driving=${driving}`)
    const { latitude: lat, longitude: lon, speed } = await reply.json()
    return { lat, lon, speed }
  }
  const start = await ask(1)
  const end = { lat: start.lat + 0.001, lon: start.lon }
  await call('POST', '/routing/routes', { body: { waypoints: [start, end] } })

  expect(await ask(0)).toEqual(start)
  expect(await ask(1)).toMatchObject({ ...start, speed: expect.closeTo(13.9, 1) })
  vi.advanceTimersByTime(1000)
  const next = await ask(1)
  expect(distanceMeters(start, next)).toBeCloseTo(13.9, 0)

  for (let second = 0; second < 60; second++) {
    vi.advanceTimersByTime(1000)
    await ask(1)
  }
  expect(await ask(1)).toEqual({ ...end, speed: 0 })
  expect(await ask(0)).toEqual({ ...end, speed: 0 })
})

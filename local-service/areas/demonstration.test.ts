import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { idOf } from '../demo'
import { place } from '../places'
import { serviceForTest } from '../testing'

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

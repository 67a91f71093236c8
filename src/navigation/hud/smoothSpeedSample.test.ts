import { expect, it } from 'vitest'
import { smoothSpeedSample } from './smoothSpeedSample'

const now = Date.now()
const before = { kmh: 50, time: now - 1000, trusted: true }
const fix = {
  ...{ lat: 54.7, lon: 20.5, accuracy: 8, confidence: 90, source: 'gps', timestamp: now },
  speed: 20,
}

it.each([
  ['evens out what jumps', before, fix, 0.7 * 50 + 0.3 * 72],
  ['stops at once', before, { ...fix, speed: 0 }, 0],
  ['stops at once, however a phone at rest trembles', before, { ...fix, speed: 1 }, 3.6],
  ['begins anew after a pause', { ...before, time: now - 20_000 }, fix, 72],
  ['begins anew when it can no longer be trusted', before, { ...fix, accuracy: 100 }, 72],
  ['knows no speed without a measured one', before, { ...fix, speed: null }, undefined],
  ['believes in no aeroplane', before, { ...fix, speed: 80 }, undefined],
  ['forgets an old position', before, { ...fix, timestamp: now - 11_000 }, undefined],
])('%s', (_, before, fix, kmh) => expect(smoothSpeedSample(before, fix, now)?.kmh).toBe(kmh))

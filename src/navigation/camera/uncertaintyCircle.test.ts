import { expect, it } from 'vitest'
import { distanceMeters } from '@/lib/distanceMeters'
import { circleAround, uncertaintyFillOpacity } from './uncertaintyCircle'

it('draws a closed circle whose edge is as far as it should be', () => {
  const murmansk = { lat: 68.97, lon: 33.08 }
  const circle = circleAround(murmansk, 5000)
  expect(circle.at(-1)![0]).toBeCloseTo(circle[0]![0], 9)
  for (const [lon, lat] of circle) {
    expect(Math.abs(distanceMeters(murmansk, { lat, lon }) - 5000)).toBeLessThan(25)
  }
})

it('fades a circle from when it touches the edge of the window until nothing else is in sight', () => {
  const [, , , touches, full, fills, none] = uncertaintyFillOpacity(100, 60, {
    width: 390,
    height: 844,
  }) as number[]
  const radiusAt = (zoom: number) => 100 / (40_075_017 / 2 / 512 / 2 ** zoom)
  expect([radiusAt(touches!), full]).toEqual([expect.closeTo(195), 0.14])
  expect([radiusAt(fills!), none]).toEqual([expect.closeTo(Math.hypot(195, 422)), 0])
})

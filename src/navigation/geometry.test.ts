import { expect, it } from 'vitest'
import {
  bearing,
  lengthsAlong,
  metersFromLine,
  normalizeHeading,
  pointAlong,
  projectOnto,
  readableLine,
  toLatLon,
  turnBetween,
} from './geometry'
import type { LatLonPair } from './route'

const here: LatLonPair = [54.7, 20.5]
const north: LatLonPair = [54.71, 20.5]
const east: LatLonPair = [54.7, 20.52]

it.each([
  [-90, 270],
  [720, 0],
  ['45', 45],
  ['', null],
  [null, null],
  [NaN, null],
])('reads the heading %o as %o', (value, heading) => expect(normalizeHeading(value)).toBe(heading))

it.each([
  [350, 10, 20],
  [10, 350, -20],
  [0, 180, -180],
  [90, 90, 0],
])('turns from %i to %i by %i', (from, to, turn) => expect(turnBetween(from, to)).toBe(turn))

it.each([
  [here, north, 0],
  [here, east, 90],
  [north, here, 180],
  [east, here, 270],
])('knows the direction from %o to %o', (from, to, degrees) =>
  expect(bearing(from, to)).toBeCloseTo(degrees, 1),
)

it('finds the nearest point of a stretch, and none beyond its ends', () => {
  const beside = projectOnto({ lat: 54.705, lon: 20.501 }, here, north)
  expect(beside.part).toBeCloseTo(0.5, 3)
  expect(beside.meters).toBeCloseTo(64.2, 0)
  expect(projectOnto({ lat: 54.72, lon: 20.5 }, here, north)).toMatchObject({ part: 1, point: north })
  expect(projectOnto({ lat: 54.72, lon: 20.5 }, here, here).part).toBe(0)
})

it('goes along a line by metres', () => {
  const line = [east, here, here, north]
  const lengths = lengthsAlong(line)
  expect(lengths[3]! - lengths[1]!).toBeCloseTo(1112, 0)
  expect(pointAlong(line, lengths[1]! + 556)).toEqual([expect.closeTo(54.705, 4), 20.5])
  expect(pointAlong(line, -5)).toEqual(east)
  expect(pointAlong(line, 1e6)).toEqual(north)
})

it('tells a long road with fewer points, where it is and as long as it is', () => {
  const road = Array.from({ length: 60_000 }, (_, index): LatLonPair => [
    45 + index / 5000,
    20 + Math.sin(index / 400) / 100,
  ])
  const line = readableLine(road)
  expect(line.length).toBeLessThan(20_000)
  expect(metersFromLine(toLatLon(road[31_234]!), line)).toBeLessThan(1)
  expect(lengthsAlong(line).at(-1)).toBe(lengthsAlong(road).at(-1))
  expect(readableLine(line)).toBe(line)
})

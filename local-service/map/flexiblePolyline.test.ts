/*
 * Checks the encoder against one known text: "B" and "F" are version 1 and precision 5, then come
 * the places.
 */
import { expect, it } from 'vitest'
import { flexiblePolyline } from './flexiblePolyline'

it('writes a line as traffic services do', () => {
  const line = [
    { lat: 50.10228, lon: 8.69821 },
    { lat: 50.10201, lon: 8.69567 },
    { lat: 50.10063, lon: 8.6915 },
    { lat: 50.09878, lon: 8.68752 },
  ]
  expect(flexiblePolyline(line)).toBe('BFoz5xJ67i1B1B7PzIhaxL7Y')
})

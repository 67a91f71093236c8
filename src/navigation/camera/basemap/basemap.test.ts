import { afterEach, expect, it, vi } from 'vitest'
import { chooseNavigationTileMode, markOwnVectorUnavailable } from './tileMode'
import { isInNavigationCoverage } from './coverage'
import { resolveMapAssetOrigin } from './ownVectorStyle'

afterEach(() => void vi.useRealTimers())

const petersburg = { lat: 59.94, lon: 30.31 }
it.each([
  ['St Petersburg', petersburg, true],
  ['Murmansk', { lat: 68.97, lon: 33.08 }, true],
  ['Syktyvkar', { lat: 61.67, lon: 50.84 }, true],
  ['Kaliningrad', { lat: 54.71, lon: 20.51 }, true],
  ['Moscow', { lat: 55.756, lon: 37.618 }, false],
  ['Tver', { lat: 56.86, lon: 35.9 }, false],
  ['Helsinki', { lat: 60.17, lon: 24.94 }, false],
])('knows whether there is a vector map of %s', (_, place, isThere) =>
  expect(isInNavigationCoverage(place)).toBe(isThere),
)

const theme = (id: string) => ({ id, url: 'https://tiles.example/{z}/{x}/{y}.png', attribution: '' })

it('shows the vector map where there is one, unless somebody wants another', () => {
  expect(chooseNavigationTileMode(theme('dark'), petersburg)).toBe('vector')
  expect(chooseNavigationTileMode(theme('satellite'), petersburg)).toBe('raster')
  expect(chooseNavigationTileMode(theme('light'), null)).toBe('raster')
})

it('does without the vector map for ten minutes after it has failed', () => {
  vi.useFakeTimers()
  markOwnVectorUnavailable()
  vi.advanceTimersByTime(599_999)
  expect(chooseNavigationTileMode(theme('light'), petersburg)).toBe('raster')
  vi.advanceTimersByTime(1)
  expect(chooseNavigationTileMode(theme('light'), petersburg)).toBe('vector')
})

it.each([
  ['https://maps.example/some/path', 'https://maps.example'],
  ['http://127.0.0.1:8080', 'http://127.0.0.1:8080'],
  ['http://maps.example', location.origin],
  ['ftp://localhost', location.origin],
  ['no address', location.origin],
  ['', location.origin],
])('takes the vector map for the setting "%s" from %s', (setting, origin) =>
  expect(resolveMapAssetOrigin(setting)).toBe(origin),
)

import { expect, it } from 'vitest'
import {
  parseCellAnchors,
  parseCellAnchorStats,
  parseWifiAnchors,
  parseWifiAnchorStats,
} from './radioAnchors'

const learned = { id: 1, lat: 54.71, lon: '20.5', observations: '12', accuracy: 30, isVerified: true }
const wifi = { ...learned, type: 'wifi', bssid: 'aa:bb', ssid: '' }
const cell = {
  ...learned,
  type: 'cell',
  cellKey: null,
  mcc: 250,
  mnc: 1,
  lac: 7,
  cid: 42,
  networkType: 'lte',
  operatorName: null,
}
const page = (...points: object[]) => ({ success: true, count: points.length, points })

it('takes what names no operator, no network and no key', () => {
  expect(parseWifiAnchors(page(wifi))).toMatchObject([{ id: '1', ssid: '', lon: 20.5, observations: 12 }])
  expect(parseCellAnchors(page(cell))).toMatchObject([{ cellKey: '', mcc: '250', operatorName: null }])
  expect(parseCellAnchors(page({ ...cell, accuracy: 900_000 }))).toHaveLength(1)
  expect(parseWifiAnchors(page())).toEqual([])
})

it.each([
  ['another number of points than told', { ...page(wifi), count: 2 }],
  ['a network without the field for its name', page({ ...wifi, ssid: undefined })],
  ['half an observation', page({ ...wifi, observations: 1.5 })],
  ['a radius that no network has', page({ ...wifi, accuracy: 100_001 })],
  ['a mast among the networks', page(cell)],
  ['a place beyond the poles', page({ ...wifi, lat: 91 })],
])('refuses %s', (_, reply) => {
  expect(() => parseWifiAnchors(reply)).toThrow()
})

it('counts only what adds up', () => {
  const by = { independent: 3, legacy: 1, other: 0 }
  const stats = (verificationBreakdown?: object) => ({
    totalFingerprints: 9,
    verifiedFingerprints: 4,
    verificationBreakdown,
  })
  expect(parseWifiAnchorStats(stats(by))).toEqual({ total: 9, verified: 4, by })
  expect(parseWifiAnchorStats(stats()).by).toBeNull()
  expect(() => parseWifiAnchorStats(stats({ ...by, legacy: 2 }))).toThrow()
  expect(() => parseWifiAnchorStats(stats({ ...by, legacy: '1' }))).toThrow()
  expect(() => parseCellAnchorStats({ stats: { totalCells: 1, verifiedCells: 2 } })).toThrow()
})

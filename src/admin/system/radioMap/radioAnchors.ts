import * as v from 'valibot'
import { count, defineContract, numeric, object, wholeNumber } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { name } from '../../frame/listReplies'

/* Wi-Fi networks and phone masts that the service locates phones by, as it has learned them from drivers' phones. */

/** Codes of networks come as text or as number. */
export const text = (shortest: number, longest: number) =>
  v.pipe(
    v.union([v.string(), v.number()]),
    v.transform(String),
    v.trim(),
    v.minLength(shortest),
    v.maxLength(longest),
  )
export const numberBetween = (least: number, most: number) =>
  v.pipe(numeric, v.minValue(least), v.maxValue(most))
/** A count that JavaScript holds exactly. */
export const safeCount = v.pipe(count, v.safeInteger())
export const latitude = numberBetween(-90, 90)
export const longitude = numberBetween(-180, 180)

const learned = {
  id: text(1, 128),
  lat: latitude,
  lon: longitude,
  observations: v.pipe(numberBetween(0, 1_000_000_000), v.integer()),
  isVerified: v.boolean(),
}

export const WifiAnchor = object({
  ...learned,
  type: v.literal('wifi'),
  bssid: text(1, 128),
  /** Empty for a hidden network. */
  ssid: text(0, 256),
  accuracy: numberBetween(0, 100_000),
})
export type WifiAnchor = v.InferOutput<typeof WifiAnchor>

export const CellAnchor = object({
  ...learned,
  type: v.literal('cell'),
  /** By which the service finds it again; empty: not at all. */
  cellKey: v.nullish(text(0, 64), ''),
  mcc: text(1, 16),
  mnc: text(1, 16),
  lac: text(1, 32),
  cid: text(1, 32),
  accuracy: numberBetween(0, 1_000_000),
  networkType: text(1, 32),
  operatorName: name,
  avgSignalStrength: v.nullish(
    v.union([
      v.pipe(
        v.literal(''),
        v.transform(() => null),
      ),
      numberBetween(-250, 100),
    ]),
    null,
  ),
})
export type CellAnchor = v.InferOutput<typeof CellAnchor>
export type RadioAnchor = WifiAnchor | CellAnchor

/** What the service finds an anchor by; empty: it can't be rolled back. */
export const fingerprintKey = (anchor: RadioAnchor) =>
  anchor.type === 'wifi' ? anchor.bssid : anchor.cellKey
export const isSameAnchor = (one: RadioAnchor, other: RadioAnchor) =>
  one.type === other.type && one.id === other.id

const MOST = 5000
const pageOf = <Anchor extends typeof WifiAnchor | typeof CellAnchor>(anchor: Anchor) =>
  defineContract(
    'RADIO_ANCHORS_INVALID',
    v.pipe(
      object({ count: v.pipe(numberBetween(0, MOST), v.integer()), points: v.array(anchor) }),
      v.check(({ count, points }) => points.length === count),
    ),
  )
const WifiPage = pageOf(WifiAnchor)
const CellPage = pageOf(CellAnchor)
export const parseWifiAnchors = (reply: unknown): WifiAnchor[] => WifiPage.read(reply).points
export const parseCellAnchors = (reply: unknown): CellAnchor[] => CellPage.read(reply).points

/** How many there are, how many of them are confirmed, and by which rules. */
const Stats = defineContract(
  'RADIO_STATS_INVALID',
  v.pipe(
    object({
      total: safeCount,
      verified: safeCount,
      by: v.nullish(object({ independent: wholeNumber, legacy: wholeNumber, other: wholeNumber }), null),
    }),
    v.check(
      ({ total, verified, by }) =>
        verified <= total && (!by || by.independent + by.legacy + by.other === verified),
    ),
  ),
)
export type RadioAnchorStats = ReturnType<typeof Stats.read>

export function parseWifiAnchorStats(reply: unknown): RadioAnchorStats {
  const { totalFingerprints, verifiedFingerprints, verificationBreakdown } = asRecord(reply)
  return Stats.read({
    total: totalFingerprints,
    verified: verifiedFingerprints,
    by: verificationBreakdown,
  })
}
export function parseCellAnchorStats(reply: unknown): RadioAnchorStats {
  const { totalCells, verifiedCells, verificationBreakdown } = asRecord(asRecord(reply).stats)
  return Stats.read({ total: totalCells, verified: verifiedCells, by: verificationBreakdown })
}

/*
 * Checks the rules that turn a trouble code and its measurements into findings, and the lookup of
 * what a code means. Helpers build partial records from plain values and squeeze an analysis into
 * short strings, so that a table row can hold a whole case. The rows sit close to the thresholds
 * and cover absent or unusable measurements.
 */
import { expect, it } from 'vitest'
import type { DtcRecord, DtcStatus, LiveSnapshot } from '../diagnosticGateway'
import { analyseDtc } from './analyseDtc'
import { lookupDtcReference } from './dtcReference'

type Values = Record<string, unknown>

/**
 * Null passes through, which stands for no snapshot; the cast allows signals with just the fields
 * that the rules read.
 */
const snapshot = (values: Values | null) =>
  values &&
  ({
    capturedAt: 0,
    signals: Object.entries(values).map(([id, value]) => ({ id, value, unit: null })),
  } as unknown as LiveSnapshot)

/**
 * Gives whether a rule exists, the findings as id and confidence, and the missing measurements.
 * The order within the strings counts.
 */
function analyse(
  code: string,
  frame: Values | null,
  live: Values | null = null,
  status: DtcStatus[] = ['current'],
) {
  const dtc = { id: `engine:${code}`, code, status } as unknown as DtcRecord
  const freezeFrame = frame && { ...snapshot(frame)!, dtcId: dtc.id }
  const { covered, findings, missing } = analyseDtc({ dtc, freezeFrame, live: snapshot(live) })
  return [covered, findings.map(({ id, confidence }) => `${id} ${confidence}`).join(), missing.join()]
}

// The fourth row has 38 misfires in the frame and 3 now: high shows that the frame wins. The text
// 'many' is treated as not measured. For P0171, 1000 rpm is no longer below the idle limit, a
// long-term trim of 9 is under 10, and a short-term trim of 0 isn't positive.
it.each([
  ['P0301', { misfire_cyl1: 38 }, null, 'misfireCylinder high,swapCoilTest medium', ''],
  ['P0301', { misfire_cyl1: 0 }, null, 'swapCoilTest medium', ''],
  ['P0301', null, { misfire_cyl1: 3 }, 'misfireCylinder medium,swapCoilTest medium', 'freeze_frame'],
  ['P0301', { misfire_cyl1: 38 }, { misfire_cyl1: 3 }, 'misfireCylinder high,swapCoilTest medium', ''],
  ['P0301', null, { misfire_cyl1: 'many' }, '', 'misfire_cyl1,freeze_frame'],
  [
    'P0171',
    { ltft_b1: 14, stft_b1: 9, maf: 2.4, rpm: 820 },
    null,
    'leanFuelTrim medium,leanAirLeak low',
    'fuel_pressure',
  ],
  ['P0171', { ltft_b1: 12, stft_b1: 4, maf: 2.4, rpm: 1000 }, null, 'leanFuelTrim medium', 'fuel_pressure'],
  ['P0171', { ltft_b1: 9, stft_b1: 5 }, null, '', 'fuel_pressure'],
  ['P0171', { ltft_b1: 12, stft_b1: 0 }, null, '', 'fuel_pressure'],
  ['P0171', null, null, '', 'fuel_pressure,ltft_b1,stft_b1'],
])('%s with the frame %j and %j now: %s, missing %s', (code, frame, live, findings, missing) =>
  expect(analyse(code, frame, live)).toEqual([true, findings, missing]),
)

it('tells a fault of the past from one that is there', () => {
  expect(analyse('C0035', null, null, ['historic'])).toEqual([true, 'historicOnly medium', 'wheel_speeds'])
  // A code that is both current and historic is still there, so it doesn't count as past.
  expect(analyse('C0035', null, null, ['current', 'historic'])).toEqual([true, '', 'wheel_speeds'])
})

// P0420 has an entry in the reference but no rule, and the two tables are independent.
it('concludes nothing where it has no rule', () => expect(analyse('P0420', null)).toEqual([false, '', '']))

it('names the measurements that it rests on', () => {
  const dtc = { code: 'P0171' } as DtcRecord
  const live = snapshot({ stft_b1: 9, ltft_b1: 14 })
  // The snapshot lists the short-term trim first, but the evidence follows the order in which the
  // rule names its signals.
  expect(analyseDtc({ dtc, freezeFrame: null, live }).findings[0]!.evidence).toEqual([
    { signalId: 'ltft_b1', value: 14, unit: null },
    { signalId: 'stft_b1', value: 9, unit: null },
  ])
})

// A locale other than en falls back to Russian, as de shows. The name constructor exists on every
// plain object and must still not be found.
it.each([
  ['p0171', 'ru', 'Слишком бедная смесь, банк 1'],
  ['C0035', 'en', 'Front left wheel speed sensor circuit'],
  ['C0035', 'de', 'Датчик скорости переднего левого колеса'],
  ['P0000', 'ru', undefined],
  ['constructor', 'ru', undefined],
  [undefined, 'ru', undefined],
])('says of %s in %s: %s', (code, locale, title) => {
  const reference = lookupDtcReference(code, locale)
  expect(reference?.title).toBe(title)
  if (reference) expect(reference.code).toBe(code!.toUpperCase())
})

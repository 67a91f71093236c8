/*
 * Pins the simulated gateway to exact results, from live values and scan progress to trouble codes
 * and freeze frames. A fixed clock, a delay that resolves at once and a seeded noise source make
 * each run repeatable. The last test turns to the read-only check itself and feeds it altered
 * copies of a gateway.
 */
import { expect, it } from 'vitest'
import { createSimulatorDiagnosticGateway } from './createSimulatorDiagnosticGateway'
import { assertReadOnlyGateway, type ScanProgress } from './diagnosticGateway'

const NOW = Date.UTC(2026, 11, 25)
/**
 * Each call makes a car that starts from the beginning, so tests share no state.
 */
const connect = (seed?: number) =>
  createSimulatorDiagnosticGateway({ now: () => NOW, delay: () => Promise.resolve(), seed })

/**
 * Each readLive moves the car one step on, so a row is one step and a column is one signal. The
 * default argument is evaluated per call and gives a new car.
 */
async function readings(count: number, gateway = connect()) {
  const found: number[][] = []
  while (found.length < count) found.push((await gateway.readLive()).signals.map(({ value }) => value))
  return found
}

it('gives the prescribed values for a seed, in every visit', async () => {
  // Worked out apart from this code, in Python
  const values = await readings(75)
  expect(values.slice(0, 3)).toEqual([
    [782, 22.7, 87.9, 23.9, 3, 0, 5.6, 12, 2.5, 0.54, 0, 14.1],
    [803, 23, 87.8, 23.8, 3, 0, 6.5, 12.1, 2.6, 0.72, 0, 14.1],
    [820, 23.1, 87.5, 23.7, 3.1, 0, 5.5, 12.2, 2.6, 0.81, 1, 14.1],
  ])
  // A long run shows a change in the order or number of random draws that three readings might
  // hide.
  expect(values[74]).toEqual([868, 20.6, 86, 23.5, 4.4, 0, 7.4, 11.8, 2.5, 0.1, 9, 14])
  expect(await readings(1, connect(7))).toEqual([[766, 20.7, 88.3, 24.1, 3, 0, 5.8, 12, 2.6, 0.48, 0, 14.1]])
})

it('goes on as a whole, whatever is asked for', async () => {
  const gateway = connect()
  const { capturedAt, signals } = await gateway.readLive({ signalIds: ['maf', 'nothing', 'rpm'] })
  expect(capturedAt).toBe(NOW)
  expect(signals.map(({ id, value, unit }) => [id, value, unit])).toEqual([
    ['maf', 2.5, 'g/s'],
    ['rpm', 782, 'rpm'],
  ])
  // Two signals were asked for before, yet this is the full second row of the test above: a
  // partial reading moves the other signals too.
  expect(await readings(1, gateway)).toEqual([[803, 23, 87.8, 23.8, 3, 0, 6.5, 12.1, 2.6, 0.72, 0, 14.1]])
})

it('scans one unit after the other and tells how far it is', async () => {
  const gateway = connect()
  const reports: ScanProgress[] = []
  // Not awaited yet, so that the next line sees the gateway in the middle of its scan.
  const scan = gateway.scanEcus({ onProgress: report => reports.push(report) })
  expect(gateway.hasScanned).toBe(false)
  const units = await scan
  expect(gateway.hasScanned).toBe(true)

  // One discovery, nine units identified and five read make 15 steps; the closing report is the
  // sixteenth.
  expect(reports).toHaveLength(16)
  expect(reports[0]).toEqual({ step: 'discover', ecuId: null, completed: 0, total: 15 })
  // A report goes out before its step runs, so its index equals the number of completed steps.
  expect(reports[9]).toEqual({ step: 'identify', ecuId: 'tpms', completed: 9, total: 15 })
  expect(reports[10]).toEqual({ step: 'read_dtcs', ecuId: 'engine', completed: 10, total: 15 })
  expect(reports.at(-1)).toEqual({ step: 'done', ecuId: null, completed: 15, total: 15 })
  expect(units.map(({ id, dtcCount }) => [id, dtcCount])).toEqual([
    ['engine', 2],
    ['transmission', 0],
    ['abs', 1],
    ['airbag', null],
    ['body', 0],
    ['instrument', 0],
    ['climate', null],
    ['parking', null],
    ['tpms', null],
  ])
})

// Undefined and null both mean all units, while an empty list means none.
it.each([
  [undefined, ['engine:P0301', 'engine:P0171', 'abs:C0035']],
  [null, ['engine:P0301', 'engine:P0171', 'abs:C0035']],
  [['abs'], ['abs:C0035']],
  [[], []],
])('reads the trouble codes of %j', async (ecuIds, ids) => {
  expect((await connect().readDtcs(ecuIds)).map(({ id }) => id)).toEqual(ids)
})

it('tells when a code was seen, and what was measured then', async () => {
  const gateway = connect()
  const [misfire, , wheel] = await gateway.readDtcs()
  // 259,200,000 ms are three days. A current code was last seen now, and a historic one, as below,
  // when it was first seen 30 days ago.
  expect(misfire).toMatchObject({ firstSeenAt: NOW - 259_200_000, lastSeenAt: NOW, freezeFrame: true })
  expect(wheel).toMatchObject({ firstSeenAt: NOW - 2_592_000_000, lastSeenAt: NOW - 2_592_000_000 })

  const frame = await gateway.getFreezeFrame('engine:P0171')
  expect(frame?.capturedAt).toBe(NOW - 86_400_000)
  expect(frame?.signals.map(({ id, value }) => `${id} ${value}`).join(', ')).toBe(
    'rpm 820, engine_load 20, coolant_temp 90, vehicle_speed 0, stft_b1 9, ltft_b1 14, maf 2.4',
  )
  // A known code without a frame and an unknown code give the same null.
  expect(await gateway.getFreezeFrame('abs:C0035')).toBeNull()
  expect(await gateway.getFreezeFrame('engine:P9999')).toBeNull()
})

it('lets nothing through that could change a car', () => {
  const gateway = connect()
  const { readLive: _, ...blind } = gateway
  expect(() => assertReadOnlyGateway(blind as typeof gateway)).toThrow(
    'Diagnostic gateway is missing: readLive',
  )
  // SendRaw is a number and starts with a capital: the check goes by the name, ignores case and
  // doesn't ask whether the property can be called.
  const writing = { ...gateway, faultClearAll: () => {}, SendRaw: 1 }
  expect(() => assertReadOnlyGateway(writing)).toThrow(
    'Diagnostic gateway must stay read-only: faultClearAll, SendRaw',
  )
  expect(assertReadOnlyGateway(gateway)).toBe(gateway)
})

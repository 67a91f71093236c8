import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { createSimulatorDiagnosticGateway } from '../createSimulatorDiagnosticGateway'
import { sparkline } from './sparkline'
import { summarizeSignals } from './summarizeSignals'
import { useLiveData } from './useLiveData'

beforeEach(() => void vi.useFakeTimers({ now: 1000 }))

function open() {
  const gateway = createSimulatorDiagnosticGateway()
  const saved: [startedAt: number, count: number][] = []
  const screen = effectScope()
  const live = screen.run(() =>
    useLiveData(gateway, ({ startedAt, samples }) => saved.push([startedAt, samples.length])),
  )!
  return { gateway, live, saved, screen, wait: (ms: number) => vi.advanceTimersByTimeAsync(ms) }
}

it('reads at once and then every second, and keeps the last minute in sight', async () => {
  const { live, screen, wait } = open()
  live.toggle()
  await wait(0)
  expect(live.snapshots.value).toHaveLength(1)
  await wait(74_000)
  expect(live.snapshots.value).toHaveLength(60)
  expect(live.latest.value?.signals[0]).toMatchObject({ id: 'rpm', value: 868 })

  live.toggle()
  await wait(5000)
  expect(live.latest.value?.capturedAt).toBe(75_000)
  live.toggle()
  screen.stop()
  await wait(5000)
  expect(live.latest.value?.capturedAt).toBe(75_000)
})

it('leaves a gap where the car doesn’t answer', async () => {
  const { gateway, live, wait } = open()
  vi.spyOn(gateway, 'readLive').mockRejectedValueOnce(new Error('The adapter is gone'))
  live.toggle()
  await wait(1000)
  expect(live.snapshots.value).toHaveLength(1)
})

it('keeps a recording when it is stopped, left, or closed with the page', async () => {
  const { live, saved, wait } = open()
  live.toggle()
  await wait(500)
  live.toggleRecording()
  await wait(2000)
  expect(live.recorded.value).toBe(2)
  window.dispatchEvent(new Event('pagehide'))
  await wait(1000)
  live.toggle()
  live.toggleRecording()
  expect(live.recorded.value).toBeNull()
  live.toggle()
  live.toggleRecording()
  await wait(1000)
  live.leave()
  expect(live.isOn.value).toBe(false)
  window.dispatchEvent(new Event('pagehide'))
  expect(saved).toEqual([
    [1500, 2],
    [1500, 3],
    [4500, 2],
  ])
})

it.each([
  [[], ''],
  [[5], ''],
  [[7, 7, 7], '0.0,76.0 150.0,76.0 300.0,76.0'],
  [[10, 20, 15], '0.0,76.0 150.0,4.0 300.0,40.0'],
])('draws %j', (values, points) => expect(sparkline(values)).toBe(points))

it('writes all values of a signal with as many decimals', () => {
  const signal = { id: 'maf', unit: 'g/s', ageMs: 0, ecuId: 'engine', provenance: 'simulator' }
  const snapshots = [2.5, 2.7, 3].map(value => ({ capturedAt: 0, signals: [{ ...signal, value }] }))
  expect(summarizeSignals(snapshots)).toMatchObject([
    { values: [2.5, 2.7, 3], shown: '3,0', range: '2,5–3,0' },
  ])
})

import { beforeEach, expect, it } from 'vitest'
import { createSafeStorage } from '@/lib/safeStorage'
import { createDiagnosticHistoryStore } from './createDiagnosticHistoryStore'
import { createSimulatorDiagnosticGateway } from '../createSimulatorDiagnosticGateway'

const KEY = 'kivrel.diag.v1:admin:42'
const gateway = createSimulatorDiagnosticGateway({ delay: () => Promise.resolve() })
const snapshot = await gateway.readLive({ signalIds: ['rpm', 'maf'] })
const read = { ecus: await gateway.scanEcus(), dtcs: await gateway.readDtcs(['abs']) }
const store = createDiagnosticHistoryStore({ ownerKey: ' admin:42 ' })

beforeEach(() => localStorage.clear())

it('keeps what the screen needs of the newest scans and recordings, whichever car they are of', () => {
  for (let at = 1; at <= 21; at++) store.saveScan({ ...read, vehicleId: at === 1 ? 'lada' : 'kia', at })
  expect(store.listScans('lada')).toEqual([])
  expect(store.listScans('kia').map(({ at }) => at)).toEqual(Array.from({ length: 20 }, (_, i) => 21 - i))
  expect(store.listScans('kia')[0]).toMatchObject({
    id: 'scan-21',
    ecus: [{ id: 'engine', state: 'faults', dtcCount: 2 }, ...Array<object>(8).fill({})],
    dtcs: [{ id: 'abs:C0035', code: 'C0035', ecuId: 'abs', status: ['historic'] }],
  })

  const samples = Array.from({ length: 450 }, (_, at) => ({ ...snapshot, capturedAt: at }))
  for (let startedAt = 1; startedAt <= 6; startedAt++)
    store.saveRecording({ vehicleId: 'kia', startedAt, samples })
  const recordings = store.listRecordings('kia')
  expect(recordings.map(({ id }) => id)).toEqual(['rec-6', 'rec-5', 'rec-4', 'rec-3', 'rec-2'])
  expect(recordings[0]!.samples).toHaveLength(300)
  expect(recordings[0]!.samples[0]).toEqual({ at: 150, values: { rpm: 782, maf: 2.5 } })
})

it('replaces a scan of the same moment and moves it to the front', () => {
  for (const at of [1, 2, 1]) store.saveScan({ ...read, vehicleId: 'kia', at })
  expect(store.listScans('kia').map(({ at }) => at)).toEqual([1, 2])
})

it('keeps owners apart, and nothing without one', () => {
  store.saveScan({ ...read, vehicleId: 'kia', at: 1 })
  const other = createDiagnosticHistoryStore({ ownerKey: 'admin:43' })
  expect(other.listScans('kia')).toEqual([])
  other.clear()

  const nobody = createDiagnosticHistoryStore({ ownerKey: ' ' })
  expect(nobody.saveScan({ ...read, vehicleId: 'kia', at: 1 })).toBe(false)
  nobody.clear()
  expect(Object.keys(localStorage)).toEqual([KEY])
  store.clear()
  expect(localStorage).toHaveLength(0)
})

const scan = { id: 'scan-1', vehicleId: 'kia', at: 1, ecus: [], dtcs: [] }
const recording = { id: 'rec-1', vehicleId: 'kia', startedAt: 1, samples: [] }
it.each([
  ['no JSON', '{"scans":', 0, 0],
  ['a list', '[]', 0, 0],
  ['scans that are no list', JSON.stringify({ scans: {}, recordings: [recording] }), 0, 1],
  ['no recordings', JSON.stringify({ scans: [scan] }), 1, 0],
  ['broken entries', JSON.stringify({ scans: [null, { id: 'scan-2' }, scan], recordings: [7] }), 1, 0],
])('goes on with an entry that holds %s', (_, text, scans, recordings) => {
  localStorage.setItem(KEY, text)
  expect(store.listScans('kia')).toHaveLength(scans)
  expect(store.listRecordings('kia')).toHaveLength(recordings)
  expect(store.saveScan({ ...read, vehicleId: 'kia', at: 9 })).toBe(true)
  expect(store.listScans('kia')).toHaveLength(scans + 1)
  expect(store.listRecordings('kia')).toHaveLength(recordings)
})

it('stops at no storage that is forbidden', () => {
  const storage = createSafeStorage(() => {
    throw new DOMException('The operation is insecure.', 'SecurityError')
  })
  const shut = createDiagnosticHistoryStore({ ownerKey: 'admin:42', storage })
  expect(shut.saveScan({ ...read, vehicleId: 'kia', at: 1 })).toBe(false)
  expect(shut.listScans('kia')).toEqual([])
  shut.clear()
})

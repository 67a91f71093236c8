import * as v from 'valibot'
import { lenientList, object } from '@/lib/defineContract'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import type { DtcRecord, EcuScanResult, LiveSnapshot } from '../diagnosticGateway'

const MOST_SCANS = 20
const MOST_RECORDINGS = 5
const MOST_SAMPLES = 300

const StoredScan = object({
  id: v.string(),
  vehicleId: v.string(),
  at: v.number(),
  ecus: v.array(object({ id: v.string(), state: v.string(), dtcCount: v.nullable(v.number()) })),
  dtcs: v.array(object({ id: v.string(), code: v.string(), ecuId: v.string(), status: v.array(v.string()) })),
})
export type StoredScan = v.InferOutput<typeof StoredScan>

const StoredRecording = object({
  id: v.string(),
  vehicleId: v.string(),
  startedAt: v.number(),
  samples: v.array(object({ at: v.number(), values: v.record(v.string(), v.number()) })),
})
export type StoredRecording = v.InferOutput<typeof StoredRecording>

/** Both newest first. An entry that can't be read costs nobody the others. */
const History = v.fallback(
  object({
    scans: v.fallback(lenientList(StoredScan), []),
    recordings: v.fallback(lenientList(StoredRecording), []),
  }),
  { scans: [], recordings: [] },
)

/** What its owner has scanned and recorded of any car, on this device alone. Without an owner nothing is kept. */
export function createDiagnosticHistoryStore({
  ownerKey,
  storage = localStore,
}: {
  ownerKey: string
  storage?: typeof localStore
}) {
  const key = ownerKey.trim() && `kivrel.diag.v1:${ownerKey.trim()}`
  const read = () => v.parse(History, key ? parseJson(storage.read(key)) : null)
  const write = (history: v.InferOutput<typeof History>) =>
    Boolean(key) && storage.write(key, JSON.stringify(history))

  return {
    listScans: (vehicleId: string) => read().scans.filter(scan => scan.vehicleId === vehicleId),
    listRecordings: (vehicleId: string) =>
      read().recordings.filter(recording => recording.vehicleId === vehicleId),

    /** Whether the device has kept it. */
    saveScan(scan: {
      vehicleId: string
      at: number
      ecus: readonly EcuScanResult[]
      dtcs: readonly DtcRecord[]
    }) {
      const { vehicleId, at } = scan
      const history = read()
      const ecus = scan.ecus.map(({ id, state, dtcCount }) => ({ id, state, dtcCount }))
      const dtcs = scan.dtcs.map(({ id, code, ecuId, status }) => ({ id, code, ecuId, status: [...status] }))
      const record = { id: `scan-${at}`, vehicleId, at, ecus, dtcs }
      return write({ ...history, scans: withNewest(record, history.scans, MOST_SCANS) })
    },

    /** The same; the start tells one recording from another. */
    saveRecording(recording: { vehicleId: string; startedAt: number; samples: readonly LiveSnapshot[] }) {
      const { vehicleId, startedAt } = recording
      const history = read()
      const samples = recording.samples.slice(-MOST_SAMPLES).map(({ capturedAt, signals }) => ({
        at: capturedAt,
        values: Object.fromEntries(signals.map(({ id, value }) => [id, value])),
      }))
      const record = { id: `rec-${startedAt}`, vehicleId, startedAt, samples }
      return write({ ...history, recordings: withNewest(record, history.recordings, MOST_RECORDINGS) })
    },

    clear: () => void (key && storage.remove(key)),
  }
}

/** A record that is saved once more moves to the front. */
const withNewest = <Entry extends { id: string }>(newest: Entry, others: Entry[], most: number) =>
  [newest, ...others.filter(({ id }) => id !== newest.id)].slice(0, most)

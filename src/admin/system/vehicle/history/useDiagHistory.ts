import { shallowRef, watch, type Ref } from 'vue'
import { adminProfile } from '@/admin/access/adminSession'
import { useToast } from '@/shell/toasts/useToast'
import t from '../diagTexts'
import type { DtcRecord, EcuScanResult, LiveSnapshot, VehicleIdentity } from '../diagnosticGateway'
import {
  createDiagnosticHistoryStore,
  type StoredRecording,
  type StoredScan,
} from './createDiagnosticHistoryStore'

/** What this administrator has scanned and recorded of the car in sight. */
export function useDiagHistory(vehicle: Readonly<Ref<VehicleIdentity | null>>) {
  const { id } = adminProfile.value ?? {}
  const store = createDiagnosticHistoryStore({ ownerKey: id ? `admin:${id}` : '' })
  const toast = useToast()
  const scans = shallowRef<StoredScan[]>([])
  const recordings = shallowRef<StoredRecording[]>([])
  const vehicleId = () => vehicle.value?.vehicleId

  /** Another tab may have added to it. */
  function refresh() {
    const id = vehicleId()
    scans.value = id ? store.listScans(id) : []
    recordings.value = id ? store.listRecordings(id) : []
  }
  watch(vehicleId, refresh, { immediate: true })

  function saveScan(scan: { at: number; ecus: readonly EcuScanResult[]; dtcs: readonly DtcRecord[] }) {
    const id = vehicleId()
    if (id) store.saveScan({ ...scan, vehicleId: id })
    refresh()
  }

  function saveRecording(recording: { startedAt: number; samples: readonly LiveSnapshot[] }) {
    const id = vehicleId()
    if (!id || !recording.samples.length) return
    if (!store.saveRecording({ ...recording, vehicleId: id })) toast.error(t('live.notKept'))
    refresh()
  }

  function clear() {
    store.clear()
    refresh()
  }

  return { scans, recordings, refresh, saveScan, saveRecording, clear }
}
export type DiagHistory = ReturnType<typeof useDiagHistory>

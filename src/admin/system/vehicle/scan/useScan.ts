import { computed, readonly, ref, shallowReadonly, shallowRef, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import type {
  DiagnosticGateway,
  DtcRecord,
  EcuScanResult,
  ScanProgress,
  VehicleIdentity,
} from '../diagnosticGateway'
import type { DiagHistory } from '../history/useDiagHistory'

export interface ScanResult {
  at: number
  ecus: readonly EcuScanResult[]
  dtcs: readonly DtcRecord[]
  /** Those that the scan before hasn't found. */
  fresh: readonly DtcRecord[]
}

/** Asks all units of the car for their faults. What is in sight is from this visit; older scans tell only what is new. */
export function useScan(
  gateway: DiagnosticGateway,
  vehicle: Ref<VehicleIdentity | null>,
  history: DiagHistory,
) {
  const visit = useLatest().start()
  const scan = shallowRef<ScanResult | null>(null)
  const progress = shallowRef<ScanProgress | null>(null)
  const isScanning = ref(false)

  async function start() {
    if (isScanning.value) return
    isScanning.value = true
    progress.value = null
    try {
      const ecus = await gateway.scanEcus({ onProgress: report => (progress.value = report) })
      const dtcs = await gateway.readDtcs()
      if (!visit.current) return
      history.refresh()
      const before = scan.value ?? history.scans.value[0]
      scan.value = { at: Date.now(), ecus, dtcs, fresh: before ? newFaults(dtcs, before.dtcs) : [] }
      vehicle.value = await gateway.discoverVehicle()
      history.saveScan(scan.value)
    } finally {
      isScanning.value = false
    }
  }

  return {
    scan: shallowReadonly(scan),
    progress: shallowReadonly(progress),
    isScanning: readonly(isScanning),
    /** From 0 to 1. */
    way: computed(() => (progress.value?.total ? progress.value.completed / progress.value.total : 0)),
    start,
  }
}
export type Scanner = ReturnType<typeof useScan>

type Fault = Pick<DtcRecord, 'ecuId' | 'code'>

const newFaults = (found: readonly DtcRecord[], before: readonly Fault[]) =>
  found.filter(({ ecuId, code }) => !before.some(known => known.ecuId === ecuId && known.code === code))

/* What can be read of a car. Whatever is changed in it goes another way. */

export interface ConnectionState {
  connected: boolean
  transport: string
  adapterName: string
}

export interface VehicleIdentity {
  /** By which its history is kept. */
  vehicleId: string
  vin: string
  make: string
  model: string
  year: number
  engine: string
  protocol: string
  /** In volts. */
  batteryVoltage: number
  provenance: string
}

export type EcuState = 'ok' | 'faults' | 'no_response' | 'restricted' | 'unsupported' | 'not_polled'

export interface EcuScanResult {
  id: string
  nameKey: string
  state: EcuState
  /** Null where it can't be read. */
  dtcCount: number | null
  hardwareId: string | null
  softwareId: string | null
  provenance: string
}

export interface ScanProgress {
  step: 'discover' | 'identify' | 'read_dtcs' | 'done'
  ecuId: string | null
  /** Steps before this one. */
  completed: number
  total: number
}

export const DTC_STATUSES = ['current', 'pending', 'permanent', 'historic'] as const
export type DtcStatus = (typeof DTC_STATUSES)[number]

/** A trouble code that a control unit has stored. Times are milliseconds since 1970. */
export interface DtcRecord {
  id: string
  code: string
  ecuId: string
  status: readonly DtcStatus[]
  firstSeenAt: number
  lastSeenAt: number
  /** The unit has kept what it measured at that moment. */
  freezeFrame: boolean
  provenance: string
}

export interface LiveSignal {
  id: string
  value: number
  unit: string | null
  ageMs: number
  ecuId: string
  provenance: string
}

export interface LiveSnapshot {
  capturedAt: number
  signals: readonly LiveSignal[]
}

export interface FreezeFrame extends LiveSnapshot {
  dtcId: string
}

interface GatewayCapabilities {
  readDtcs: boolean
  liveData: boolean
  freezeFrames: boolean
  approvedActionIds: readonly string[]
}

export interface DiagnosticGateway {
  connectionState(): Promise<ConnectionState>
  discoverVehicle(): Promise<VehicleIdentity>
  scanEcus(options?: { onProgress?: (progress: ScanProgress) => void }): Promise<EcuScanResult[]>
  /** Of these units, or of all. */
  readDtcs(ecuIds?: readonly string[] | null): Promise<DtcRecord[]>
  readLive(options?: { signalIds?: readonly string[] }): Promise<LiveSnapshot>
  getFreezeFrame(dtcId: string): Promise<FreezeFrame | null>
  capabilities(): Promise<GatewayCapabilities>
}

const OPERATIONS = [
  'connectionState',
  'discoverVehicle',
  'scanEcus',
  'readDtcs',
  'readLive',
  'getFreezeFrame',
  'capabilities',
] as const satisfies readonly (keyof DiagnosticGateway)[]

/** Every way to a car is checked before it is used: it can be read through it, and nothing else. */
export function assertReadOnlyGateway<Gateway extends DiagnosticGateway>(gateway: Gateway): Gateway {
  const missing = OPERATIONS.filter(name => typeof gateway[name] !== 'function')
  if (missing.length) throw new TypeError(`Diagnostic gateway is missing: ${missing.join(', ')}`)
  const changing = Object.keys(gateway).filter(name => /write|send|flash|clear|execute/i.test(name))
  if (changing.length) throw new TypeError(`Diagnostic gateway must stay read-only: ${changing.join(', ')}`)
  return gateway
}

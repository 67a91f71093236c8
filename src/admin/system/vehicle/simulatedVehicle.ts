import type { DtcStatus, EcuState, VehicleIdentity } from './diagnosticGateway'

/* The one car that the simulator knows. */

export const SIMULATED_VEHICLE: Omit<VehicleIdentity, 'batteryVoltage' | 'provenance'> = {
  vehicleId: 'sim-vesta-2021',
  vin: 'XTA000000KV000001',
  make: 'Lada',
  model: 'Vesta',
  year: 2021,
  engine: '1.6 16V',
  protocol: 'ISO 15765-4 CAN 11/500',
}

interface SimulatedEcu {
  id: string
  state: EcuState
  hardwareId: string | null
  softwareId: string | null
}

/** In the order in which a scan asks them. */
export const SIMULATED_ECUS: readonly SimulatedEcu[] = [
  { id: 'engine', state: 'faults', hardwareId: '21129-1411020-40', softwareId: 'M86 v4.2' },
  { id: 'transmission', state: 'ok', hardwareId: 'JH3-TCU-01', softwareId: '1.07' },
  { id: 'abs', state: 'faults', hardwareId: 'ABS 9.1', softwareId: '0412' },
  { id: 'airbag', state: 'restricted', hardwareId: null, softwareId: null },
  { id: 'body', state: 'ok', hardwareId: 'BCM-8450', softwareId: '3.1' },
  { id: 'instrument', state: 'ok', hardwareId: 'IPC-8450', softwareId: '2.4' },
  { id: 'climate', state: 'unsupported', hardwareId: null, softwareId: null },
  { id: 'parking', state: 'no_response', hardwareId: null, softwareId: null },
  { id: 'tpms', state: 'not_polled', hardwareId: null, softwareId: null },
]

const DAY_MS = 86_400_000

interface SimulatedDtc {
  ecuId: string
  code: string
  status: readonly DtcStatus[]
  /** How long ago it was first seen. */
  ageMs: number
}

export const SIMULATED_DTCS: readonly SimulatedDtc[] = [
  { ecuId: 'engine', code: 'P0301', status: ['current'], ageMs: 3 * DAY_MS },
  { ecuId: 'engine', code: 'P0171', status: ['pending'], ageMs: DAY_MS },
  { ecuId: 'abs', code: 'C0035', status: ['historic'], ageMs: 30 * DAY_MS },
]

interface SimulatedSignal {
  id: string
  unit: string | null
  ecuId: string
  /** Where it begins. */
  centre: number
  /** How far it moves at most from one reading to the next. */
  wander: number
  min: number
  max: number
  decimals: number
}

export const SIMULATED_SIGNALS: readonly SimulatedSignal[] = (
  [
    ['rpm', 'rpm', 'engine', 790, 25, 700, 900, 0],
    ['engine_load', '%', 'engine', 22, 1.5, 15, 30, 1],
    ['coolant_temp', '°C', 'engine', 88, 0.3, 84, 92, 1],
    ['intake_air_temp', '°C', 'engine', 24, 0.2, 20, 28, 1],
    ['throttle', '%', 'engine', 3, 0.2, 2, 5, 1],
    ['vehicle_speed', 'km/h', 'engine', 0, 0, 0, 0, 0],
    ['stft_b1', '%', 'engine', 6, 1.2, -2, 12, 1],
    ['ltft_b1', '%', 'engine', 12, 0.1, 11, 13, 1],
    ['maf', 'g/s', 'engine', 2.6, 0.08, 2.2, 3, 1],
    ['o2_b1s1', 'V', 'engine', 0.45, 0.3, 0.1, 0.9, 2],
    ['misfire_cyl1', null, 'engine', 0, 0, 0, 0, 0],
    ['battery_voltage', 'V', 'body', 14.1, 0.05, 13.8, 14.4, 1],
  ] as const
).map(([id, unit, ecuId, centre, wander, min, max, decimals]) => ({
  id,
  unit,
  ecuId,
  centre,
  wander,
  min,
  max,
  decimals,
}))

/** What the engine measured when it stored a trouble code, in the order in which it tells it. */
export const SIMULATED_FREEZE_FRAMES: Readonly<Record<string, Readonly<Record<string, number>>>> = {
  'engine:P0301': {
    rpm: 2150,
    engine_load: 61,
    coolant_temp: 91,
    vehicle_speed: 64,
    misfire_cyl1: 38,
    stft_b1: 2,
    ltft_b1: 11,
  },
  'engine:P0171': {
    rpm: 820,
    engine_load: 20,
    coolant_temp: 90,
    vehicle_speed: 0,
    stft_b1: 9,
    ltft_b1: 14,
    maf: 2.4,
  },
}

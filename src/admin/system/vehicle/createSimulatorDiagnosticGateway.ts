/*
 * Plays a car through the diagnostic gateway, with fixed faults and live values that wander from
 * reading to reading. Each gateway holds its own noise source, current values and scan flag in a
 * closure that its methods share. Only a live reading moves the values; discovering the vehicle
 * shows the battery voltage as it stands. Results are deeply frozen before they are handed out,
 * and the finished object passes the read-only check before the caller gets it.
 */
import { pause } from '@/lib/pause'
import {
  assertReadOnlyGateway,
  type DiagnosticGateway,
  type DtcRecord,
  type EcuScanResult,
  type LiveSignal,
  type ScanProgress,
} from './diagnosticGateway'
import {
  SIMULATED_DTCS,
  SIMULATED_ECUS,
  SIMULATED_FREEZE_FRAMES,
  SIMULATED_SIGNALS,
  SIMULATED_VEHICLE,
} from './simulatedVehicle'

const provenance = 'simulator'
/** How often a reading finds one more misfire. */
const MISFIRE_CHANCE = 0.15

/**
 * The other units still appear in a scan, but with a dtcCount of null instead of a number.
 */
const readableEcus = SIMULATED_ECUS.filter(({ state }) => state === 'ok' || state === 'faults')
const signalOf = (id: string) => SIMULATED_SIGNALS.find(signal => signal.id === id)

interface SimulatorOptions {
  /**
   * Clock and delay can be replaced, which lets a test fix the time and scan without waiting.
   */
  now?: () => number
  delay?: (ms: number) => Promise<unknown>
  /** How long each step of a scan takes. */
  stepDelayMs?: number
  /** The same seed gives the same values in the same order. */
  seed?: number
}

/** A car to learn on, which always has the same faults. Each one made begins anew. */
export function createSimulatorDiagnosticGateway({
  now = Date.now,
  delay = pause,
  stepDelayMs = 120,
  seed = 20260929,
}: SimulatorOptions = {}) {
  const draw = createNoise(seed)
  const values = new Map(SIMULATED_SIGNALS.map(({ id, centre }) => [id, centre]))
  let hasScanned = false

  // Moves the whole car one step. The order of SIMULATED_SIGNALS is part of the result, since the
  // signals draw from one noise sequence.
  function advance() {
    for (const { id, wander, min, max } of SIMULATED_SIGNALS) {
      // A signal that doesn't wander uses up no draw; drawing for it would shift the values of
      // those after it.
      if (!wander) continue
      // A draw from 0 to 1 becomes a step between minus and plus wander: 0.75 with a wander of 2
      // adds 1.
      const next = values.get(id)! + 2 * (draw() - 0.5) * wander
      values.set(id, Math.min(Math.max(next, min), max))
    }
    // Drawn on each step whether or not a misfire is added, which keeps the sequence in line.
    if (draw() < MISFIRE_CHANCE) values.set('misfire_cyl1', values.get('misfire_cyl1')! + 1)
  }

  // Rounds for display and leaves the stored value exact, so rounding errors don't build up. With
  // one decimal, 22.68 becomes 226.8, then 227, then 22.7.
  function shownValue(id: string) {
    const scale = 10 ** (signalOf(id)?.decimals ?? 0)
    return Math.round(values.get(id)! * scale) / scale || 0 // never −0
  }

  const simulator = {
    get hasScanned() {
      return hasScanned
    },

    async connectionState() {
      return frozen({ connected: true, transport: 'simulator', adapterName: 'Kivrel Simulator' })
    },

    async discoverVehicle() {
      return frozen({ ...SIMULATED_VEHICLE, batteryVoltage: shownValue('battery_voltage'), provenance })
    },

    async scanEcus({ onProgress }: { onProgress?: (progress: ScanProgress) => void } = {}) {
      // The count must match the take calls below: 1 + 9 + 5 = 15 when five of nine units can be
      // read.
      const total = 1 + SIMULATED_ECUS.length + readableEcus.length
      let completed = 0
      const report = (step: ScanProgress['step'], ecuId: string | null = null) =>
        onProgress?.(frozen({ step, ecuId, completed, total }))
      async function take(step: ScanProgress['step'], ecuId?: string) {
        report(step, ecuId)
        await delay(stepDelayMs)
        // Counted after the wait, so a report tells the steps before its own. If the delay
        // rejects, the scan rejects too and hasScanned keeps its value.
        completed++
      }

      await take('discover')
      for (const { id } of SIMULATED_ECUS) await take('identify', id)
      for (const { id } of readableEcus) await take('read_dtcs', id)
      report('done')
      // Set after the last report: during a first scan, a listener called with done still finds
      // hasScanned false.
      hasScanned = true
      return frozen(
        SIMULATED_ECUS.map((ecu): EcuScanResult => {
          const dtcs = SIMULATED_DTCS.filter(({ ecuId }) => ecuId === ecu.id)
          // Compares by identity, which works because readableEcus holds the very objects of
          // SIMULATED_ECUS.
          const dtcCount = readableEcus.includes(ecu) ? dtcs.length : null
          return { ...ecu, nameKey: `diag.ecu.${ecu.id}`, dtcCount, provenance }
        }),
      )
    },

    async readDtcs(ecuIds?: readonly string[] | null) {
      const time = now()
      // Without a list the optional call yields undefined and ?? true keeps the code; an empty
      // list yields false and drops it.
      return frozen(
        SIMULATED_DTCS.filter(({ ecuId }) => ecuIds?.includes(ecuId) ?? true).map(
          ({ ecuId, code, status, ageMs }): DtcRecord => {
            const id = `${ecuId}:${code}`
            const firstSeenAt = time - ageMs
            const lastSeenAt = status.includes('historic') ? firstSeenAt : time
            const freezeFrame = id in SIMULATED_FREEZE_FRAMES
            // The status list is copied because frozen works in place and would otherwise freeze
            // the array in the shared table.
            return { id, code, ecuId, status: [...status], firstSeenAt, lastSeenAt, freezeFrame, provenance }
          },
        ),
      )
    },

    async readLive({ signalIds }: { signalIds?: readonly string[] } = {}) {
      advance()
      // With ids given, the answer follows their order, repeats duplicates and leaves out unknown
      // ones.
      const signals = (signalIds?.map(signalOf) ?? SIMULATED_SIGNALS).flatMap((signal): LiveSignal[] => {
        if (!signal) return []
        const { id, unit, ecuId } = signal
        return [{ id, value: shownValue(id), unit, ageMs: 0, ecuId, provenance }]
      })
      return frozen({ capturedAt: now(), signals })
    },

    async getFreezeFrame(dtcId: string) {
      const dtc = SIMULATED_DTCS.find(({ ecuId, code }) => `${ecuId}:${code}` === dtcId)
      const frame = SIMULATED_FREEZE_FRAMES[dtcId]
      // The frame gives the values, the code its age and unit, so both are needed.
      if (!dtc || !frame) return null
      const signals = Object.entries(frame).map(([id, value]): LiveSignal => {
        return { id, value, unit: signalOf(id)?.unit ?? null, ageMs: 0, ecuId: dtc.ecuId, provenance }
      })
      // The same moment that readDtcs gives as firstSeenAt, provided the clock hasn't moved.
      return frozen({ dtcId, capturedAt: now() - dtc.ageMs, signals })
    },

    async capabilities() {
      return frozen({ readDtcs: true, liveData: true, freezeFrames: true, approvedActionIds: [] })
    },
  } satisfies DiagnosticGateway & { readonly hasScanned: boolean }

  // The methods read the closure and not this, so they also work when taken off the object.
  return assertReadOnlyGateway(simulator)
}

/** Numbers from 0 to 1 that look like chance (Mulberry32). */
function createNoise(seed: number) {
  let state = seed
  return () => {
    // Keeps the state a 32-bit integer; the sum would otherwise grow past what the bit operations
    // can hold.
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    // The shift by zero makes the number unsigned, so the quotient starts at 0 and stays below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

/** What has been read of a car is nobody's to change. */
function frozen<Part>(part: Part): Part {
  // Goes down into nested objects and arrays first. There is no guard against cycles, so a part
  // must not contain itself.
  if (part && typeof part === 'object') Object.values(part).forEach(frozen)
  return Object.freeze(part)
}

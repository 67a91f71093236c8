/*
 * Draws conclusions from a trouble code and the measurements around it. The code picks a rule from
 * a table, and the rule gets the record and a lookup that prefers the freeze frame to live values.
 * Rules are plain functions that return findings with their evidence and name what else would
 * help; an omitted part counts as empty. A code without a rule gives an uncovered result, not an
 * error.
 */
import type { DtcRecord, FreezeFrame, LiveSignal, LiveSnapshot } from '../diagnosticGateway'

type Confidence = 'low' | 'medium' | 'high'

export interface AnalysisFinding {
  id: string
  textKey: string
  confidence: Confidence
  /** The measurements it rests on. */
  evidence: readonly { signalId: string; value: number; unit: string | null }[]
}

/**
 * Covered with no findings means that a rule ran and could conclude nothing, which differs from
 * having no rule.
 */
export interface DtcAnalysis {
  /** There is a rule for the code. */
  covered: boolean
  findings: readonly AnalysisFinding[]
  /** What it would take to know more. */
  missing: readonly string[]
}

interface Facts {
  dtc: DtcRecord
  /** The unit has kept what it measured when the fault came. */
  hasFrame: boolean
  /** What was measured when the fault came, or else just now. */
  signal(id: string): LiveSignal | undefined
}

interface Conclusion {
  findings?: AnalysisFinding[]
  missing?: string[]
}

const finding = (id: string, confidence: Confidence, ...signals: LiveSignal[]): AnalysisFinding => ({
  id,
  textKey: `diag.rule.${id}`,
  confidence,
  evidence: signals.map(signal => ({ signalId: signal.id, value: signal.value, unit: signal.unit })),
})

function misfire({ signal, hasFrame }: Facts): Conclusion {
  const misfires = signal('misfire_cyl1')
  const missing = hasFrame ? [] : ['freeze_frame']
  if (!misfires) return { missing: ['misfire_cyl1', ...missing] }

  const swapCoils = finding('swapCoilTest', 'medium')
  // From 10 misfires on the confidence is high: 38 gives high, 3 gives medium.
  const confidence = misfires.value >= 10 ? 'high' : 'medium'
  // A counter at zero proves no misfire.
  const findings =
    misfires.value > 0 ? [finding('misfireCylinder', confidence, misfires), swapCoils] : [swapCoils]
  // The coil swap is suggested even with a counter at zero; just the cylinder finding needs a
  // count above it.
  return { findings, missing }
}

function leanMixture({ signal }: Facts): Conclusion {
  // The names on the left must keep the order of the ids on the right.
  const [longTerm, shortTerm, air, speed] = ['ltft_b1', 'stft_b1', 'maf', 'rpm'].map(signal)
  // Asked for whatever the outcome, since the rule doesn't look at fuel pressure itself.
  const missing = ['fuel_pressure']
  if (!longTerm) missing.push('ltft_b1')
  if (!shortTerm) missing.push('stft_b1')
  // Both trims must be there and point the same way: 14 and 9 go on, while 9 and 5 stop here
  // because the long-term trim is under 10.
  if (!longTerm || !shortTerm || longTerm.value < 10 || shortTerm.value <= 0) return { missing }

  const findings = [finding('leanFuelTrim', 'medium', longTerm, shortTerm)]
  // An optional addition: 2.4 g/s at 820 rpm qualifies, the same flow at 1000 rpm doesn't. Absent
  // air flow or speed isn't reported as missing.
  if (air && speed && speed.value < 1000 && air.value < 2.5)
    findings.push(finding('leanAirLeak', 'low', air, speed))
  return { findings, missing }
}

function wheelSpeed({ dtc: { status } }: Facts): Conclusion {
  const isOver = status.includes('historic') && !status.includes('current')
  return { findings: isOver ? [finding('historicOnly', 'medium')] : [], missing: ['wheel_speeds'] }
}

export const DTC_ANALYSIS_RULES: Readonly<Record<string, (facts: Facts) => Conclusion>> = {
  P0301: misfire,
  P0171: leanMixture,
  C0035: wheelSpeed,
}

/**
 * Drops values that aren't numbers despite the declared type, so that the rules can compare
 * without checking.
 */
const measured = (snapshot: LiveSnapshot | null) =>
  (snapshot?.signals ?? []).filter(({ value }) => typeof value === 'number')

/** What follows from a trouble code and from what was measured. */
export function analyseDtc({
  dtc,
  freezeFrame,
  live,
}: {
  dtc: DtcRecord
  freezeFrame: FreezeFrame | null
  live: LiveSnapshot | null
}): DtcAnalysis {
  // Looks at own keys, so that a code named like an inherited property finds no rule. The match is
  // case-sensitive.
  const rule = Object.hasOwn(DTC_ANALYSIS_RULES, dtc.code) && DTC_ANALYSIS_RULES[dtc.code]
  if (!rule) return { covered: false, findings: [], missing: [] }

  const frame = measured(freezeFrame)
  // The search takes the first match, so the frame must come first. Live values fill its gaps
  // signal by signal, and one finding can thus rest on both.
  const signals = [...frame, ...measured(live)]
  const { findings = [], missing = [] } = rule({
    dtc,
    hasFrame: frame.length > 0,
    signal: id => signals.find(signal => signal.id === id),
  })
  return { covered: true, findings, missing }
}

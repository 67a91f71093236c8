import type { DtcRecord, FreezeFrame, LiveSnapshot } from '../diagnosticGateway'

interface Evidence {
  signalId: string
  value: number
  unit: string | null
}

export interface AnalysisFinding {
  id: string
  textKey: string
  confidence: 'low' | 'medium' | 'high'
  evidence: readonly Evidence[]
}

export interface DtcAnalysis {
  /** There is a rule for the code. */
  covered: boolean
  findings: readonly AnalysisFinding[]
  /** What it would take to know more. */
  missing: readonly string[]
}

/** What follows from a trouble code and from what was measured. */
export function analyseDtc(_facts: {
  dtc: DtcRecord
  freezeFrame: FreezeFrame | null
  live: LiveSnapshot | null
}): DtcAnalysis {
  return { covered: false, findings: [], missing: [] }
}

import { DTC_STATUSES, type DtcRecord } from '../diagnosticGateway'
import type { ScanResult } from '../scan/useScan'

export const FAULT_FILTERS = ['all', ...DTC_STATUSES, 'new'] as const
export type FaultFilter = (typeof FAULT_FILTERS)[number]

/** The faults that pass, by the unit that has stored them. */
export function faultGroups({ dtcs, fresh }: ScanResult, filter: FaultFilter) {
  const groups = new Map<string, DtcRecord[]>()
  for (const dtc of dtcs) {
    const passes = filter === 'all' || (filter === 'new' ? fresh.includes(dtc) : dtc.status.includes(filter))
    if (passes) groups.set(dtc.ecuId, [...(groups.get(dtc.ecuId) ?? []), dtc])
  }
  return [...groups].map(([ecuId, faults]) => ({ ecuId, faults }))
}

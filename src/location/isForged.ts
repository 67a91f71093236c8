import { asRecord } from '@/lib/unknown'

const WARNING_POINTS = 50

/** Whether a position is held to be forged, by whatever name the service says so. */
export function isForged(position: unknown): boolean {
  const told = asRecord(position)
  const points = Number(told.warningPoints ?? told.location_warning_points)
  return told.isSpoofed === true || told.location_is_spoofed === true || points >= WARNING_POINTS
}

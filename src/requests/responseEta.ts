import { isUnderWay, type HelpResponse } from './helpRequest'

const LONGEST_MINUTES = 180

/** When the helper will be there: as things are now on the way, else as they were when the helper answered. */
export function presentResponseEta(
  { eta_minutes, status, helpRequest }: Pick<HelpResponse, 'eta_minutes' | 'status' | 'helpRequest'>,
  { requestStatus = helpRequest?.status }: { requestStatus?: string } = {},
) {
  if (typeof eta_minutes !== 'number' && !eta_minutes?.trim()) return null
  const estimate = Number(eta_minutes)
  if (!(estimate >= 0 && estimate <= LONGEST_MINUTES)) return null
  const minutes = Math.round(estimate)
  const isCurrent = status === 'accepted' && isUnderWay({ status: requestStatus })
  return { minutes, nearby: minutes === 0, phase: isCurrent ? 'current' : 'snapshot' } as const
}

import type { ProblemType } from '@/requests/helpRequest'

const tints: Record<ProblemType, string> = {
  battery: '#eab308',
  fuel: '#dc2626',
  tire: '#64748b',
  towing: '#2563eb',
  sober_driver: '#16a34a',
  road_conflict: '#ea580c',
  other: '#9333ea',
}

/** The colour by which a kind of trouble is found again in a long list. */
export const problemTint = (type: ProblemType): string => tints[type]

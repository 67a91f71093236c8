import type { ProblemType } from '@/requests/helpRequest'

const tints: Partial<Record<string, string>> = {
  battery: '#eab308',
  fuel: '#dc2626',
  tire: '#64748b',
  towing: '#2563eb',
  sober_driver: '#16a34a',
  road_conflict: '#ea580c',
  other: '#9333ea',
} satisfies Record<ProblemType, string>

/** The colour by which a kind of trouble is found again in a long list. */
export const problemTint = (type: string | null | undefined): string => tints[type ?? ''] ?? '#64748b'

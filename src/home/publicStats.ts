import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Run } from '@/lib/useLatest'

const whole = v.pipe(v.number(), v.safeInteger(), v.minValue(0))

/** What is going on in Kivrel, in figures that anybody may know. */
export const PublicStats = defineContract(
  'HOME_PUBLIC_STATS_INVALID',
  object({
    success: v.literal(true),
    totalUsers: whole,
    helpersOnline: whole,
    activeRequests: whole,
    completedHelps: whole,
  }),
)
export type PublicStats = ReturnType<typeof PublicStats.read>

export const fetchPublicStats = async (run: Run) => PublicStats.read(await apiService.getPublicStats(run))

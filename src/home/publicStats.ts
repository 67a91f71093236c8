import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Run } from '@/lib/useLatest'
import { envelopeOf } from '@/server/api/replies'

/** What is going on in Kivrel, in figures that anybody may know. */
const PublicStats = defineContract(
  'HOME_PUBLIC_STATS_INVALID',
  object({
    success: v.literal(true),
    totalUsers: wholeNumber,
    helpersOnline: wholeNumber,
    activeRequests: wholeNumber,
    completedHelps: wholeNumber,
  }),
)
export type PublicStats = ReturnType<typeof readPublicStats>
export const readPublicStats = (reply: unknown) => PublicStats.read(envelopeOf(reply))

export const fetchPublicStats = async (run: Run) => readPublicStats(await apiService.getPublicStats(run))

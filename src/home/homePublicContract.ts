import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'

const figure = v.pipe(v.number(), v.safeInteger(), v.minValue(0))

/** What goes on in Kivrel, for the dashboard and for visitors. */
export const PublicStats = defineContract(
  'HOME_PUBLIC_STATS_INVALID',
  object({
    success: v.literal(true),
    totalUsers: figure,
    helpersOnline: figure,
    activeRequests: figure,
    completedHelps: figure,
  }),
)
export type PublicStats = ReturnType<typeof PublicStats.read>

import * as v from 'valibot'
import { count, defineContract, numeric, object } from '@/lib/defineContract'
import { envelopeOf } from '@/server/api/replies'
import { personName } from '@/server/person'
import { HELPER_LEVELS } from '../progress/helperLevels'

export const LEADERBOARD_PERIODS = ['week', 'month', 'all'] as const
export type LeaderboardPeriod = (typeof LEADERBOARD_PERIODS)[number]

const optionalText = (longest: number) => v.pipe(v.nullish(v.string(), ''), v.trim(), v.maxLength(longest))

const Entry = object({
  user_id: v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(128)),
  first_name: personName,
  last_name: personName,
  avatar_url: optionalText(2048),
  rating: v.pipe(v.nullish(numeric, 0), v.minValue(0), v.maxValue(5)),
  helps_count: v.nullish(count, 0),
  level: v.picklist(HELPER_LEVELS),
  xp: count,
  is_verified: v.boolean(),
  rank: v.pipe(count, v.minValue(1), v.maxValue(10_000_000)),
})
export type LeaderboardEntry = v.InferOutput<typeof Entry>

const Leaderboard = v.pipe(
  object({
    period: v.pipe(v.string(), v.trim(), v.toLowerCase(), v.picklist(LEADERBOARD_PERIODS)),
    limit: v.pipe(count, v.minValue(1), v.maxValue(100)),
    leaderboard: v.array(Entry),
    my_position: v.nullable(Entry),
  }),
  v.check(({ leaderboard, limit }) => leaderboard.length <= limit),
  v.check(({ leaderboard }) => new Set(leaderboard.map(entry => entry.user_id)).size === leaderboard.length),
  v.check(({ leaderboard }) => leaderboard.every((entry, i) => !i || entry.rank > leaderboard[i - 1]!.rank)),
  v.check(({ leaderboard, my_position }) =>
    leaderboard.every(({ user_id, rank }) => user_id !== my_position?.user_id || rank === my_position.rank),
  ),
)

const LeaderboardReply = defineContract(
  'LEADERBOARD_CONTRACT_INVALID',
  object({ success: v.literal(true), data: Leaderboard }),
)
/** The helpers by rank, and the place of whoever is signed in. */
export const readLeaderboard = (reply: unknown) => LeaderboardReply.read(envelopeOf(reply)).data

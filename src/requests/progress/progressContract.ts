import * as v from 'valibot'
import { anyId, count, defineContract, lenientList, numeric, object } from '@/lib/defineContract'
import { envelopeOf } from '@/server/api/replies'
import { HELPER_LEVELS } from './helperLevels'

const userId = v.pipe(anyId, v.maxLength(128))
const level = v.picklist(HELPER_LEVELS)

const Badge = object({
  id: v.pipe(v.string(), v.trim(), v.regex(/^[a-z\d][\w-]{0,63}$/i)),
  label: v.fallback(v.pipe(v.string(), v.trim(), v.maxLength(120)), ''),
})
export type ProgressBadge = v.InferOutput<typeof Badge>

const Progress = v.pipe(
  object({
    user_id: userId,
    level,
    xp: count,
    xp_to_next_level: count,
    progress_percent: v.pipe(numeric, v.minValue(0), v.maxValue(100)),
    next_level: v.nullish(object({ key: level })),
    /* Null for whoever has never helped, or was never rated. */
    total_helps: v.nullish(count, 0),
    rating: v.pipe(v.nullish(numeric, 0), v.minValue(0), v.maxValue(5)),
    total_ratings: v.nullish(count, 0),
    badges: lenientList(Badge),
  }),
  v.check(({ level, next_level }) => next_level?.key === HELPER_LEVELS[HELPER_LEVELS.indexOf(level) + 1]),
)

const HelperProgress = defineContract(
  'HELPER_PROGRESS_CONTRACT_INVALID',
  object({ success: v.literal(true), data: Progress }),
)
/** How far a helper has come. */
export const readHelperProgress = (reply: unknown) => HelperProgress.read(envelopeOf(reply)).data

export const LevelUp = object({ user_id: v.nullish(userId), new_level: level, xp: count })

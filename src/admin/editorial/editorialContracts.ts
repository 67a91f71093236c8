import * as v from 'valibot'
import { defineContract, uuid } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'

/** An id that goes back to the service exactly as it came. */
const ownId = v.pipe(v.string(), v.regex(/^[^A-Z]+$/), uuid)
export const isRunId = (text: unknown): text is string => v.is(ownId, text)

export const CADENCE_MODES = ['conservative', 'regular'] as const

const Cadence = defineContract(
  'EDITORIAL_CADENCE_INVALID',
  v.object({
    success: v.literal(true),
    mode: v.picklist(CADENCE_MODES),
    revision: v.union([v.literal('none'), ownId]),
  }),
)

/** How often the editor may publish, and the revision that a change of it is made for. */
export function parseEditorialCadence(reply: unknown) {
  const { revision, mode } = Cadence.read(reply)
  return { revision, mode }
}
export type EditorialCadence = ReturnType<typeof parseEditorialCadence>

const CHANNELS = ['telegram', 'vk', 'max', 'instagram'] as const

const Delivery = v.object({
  state: v.picklist([
    'pending',
    'preparing',
    'dispatching',
    'sent',
    'retryable',
    'uncertain',
    'cancelled',
    'failed',
  ]),
})

const Run = defineContract(
  'EDITORIAL_RUN_INVALID',
  v.object({
    success: v.literal(true),
    requestId: ownId,
    state: v.picklist(['not_found', 'generating', 'reserved', 'published', 'uncertain', 'cancelled']),
    articleId: v.nullable(v.pipe(v.number(), v.safeInteger(), v.minValue(1))),
    deliveries: v.pipe(
      v.custom<Partial<Record<(typeof CHANNELS)[number], v.InferInput<typeof Delivery>>>>(isRecord),
      v.record(v.picklist(CHANNELS), Delivery),
    ),
    reason: v.fallback(v.nullable(v.pipe(v.string(), v.regex(/^[a-z_]{1,80}$/))), null),
  }),
)

/** What has become of the run that was asked about. */
export function parseEditorialRun(reply: unknown, requestId: string) {
  const { success: _, ...run } = Run.read(reply)
  if (run.requestId !== requestId) throw new TypeError('The service tells of another run')
  return run
}
export type EditorialRun = ReturnType<typeof parseEditorialRun>

export const isDone = ({ state }: EditorialRun) => state === 'published' || state === 'cancelled'

/** Something may have gone out without anybody knowing: nothing more is sent before that has been looked into. */
export const isUncertain = ({ state, deliveries }: EditorialRun) =>
  [state, ...Object.values(deliveries).map(delivery => delivery.state)].includes('uncertain')

const LIMITS = ['daily_limit', 'weekly_limit', 'weekly_feature_limit']

/** The text that tells why nothing has come of a run, if there is anything to tell. */
export function runReasonKey({ reason }: EditorialRun) {
  if (!reason || reason === 'slot_already_reserved') return undefined
  return LIMITS.includes(reason) ? 'limit' : 'notReady'
}

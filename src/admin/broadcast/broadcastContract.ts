import * as v from 'valibot'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { normalizeNotificationNavigationPath } from '@/shell/back/notificationPath'
import t from './broadcastTexts'

export const BROADCAST_TARGETS = ['all', 'active', 'helpers', 'users_with_requests'] as const
export const TITLE_LENGTH = 120
export const BODY_LENGTH = 500

export const Broadcast = v.object({
  target: v.picklist(BROADCAST_TARGETS),
  title: v.pipe(
    v.string(),
    v.trim(),
    v.nonEmpty(() => t('validation.titleRequired')),
    v.maxLength(TITLE_LENGTH, () => t('validation.titleLong')),
  ),
  body: v.pipe(
    v.string(),
    v.trim(),
    v.nonEmpty(() => t('validation.bodyRequired')),
    v.maxLength(BODY_LENGTH, () => t('validation.bodyLong')),
  ),
  url: v.pipe(
    v.string(),
    v.trim(),
    v.check(
      path => !path || normalizeNotificationNavigationPath(path) !== null,
      () => t('validation.linkInvalid'),
    ),
  ),
})
/** What goes out to people, exactly. */
export type Broadcast = v.InferOutput<typeof Broadcast>

/** The broadcast that a form describes, or the first thing that is wrong with it. */
export function readBroadcastForm(form: Broadcast) {
  const { success, output, issues } = v.safeParse(Broadcast, form, { abortEarly: true })
  return success ? { broadcast: output } : { wrong: v.getDotPath(issues[0]), mistake: issues[0].message }
}

const Result = defineContract(
  'ADMIN_BROADCAST_CONTRACT_INVALID',
  v.pipe(
    object({
      target: v.picklist(BROADCAST_TARGETS),
      recipients: wholeNumber,
      delivered: wholeNumber,
      failed: wholeNumber,
      invalidTokens: wholeNumber,
      unknown: v.optional(wholeNumber, 0),
      not_attempted: v.optional(wholeNumber, 0),
      sent_at: time,
    }),
    v.transform(({ unknown, not_attempted, ...result }) => ({
      ...result,
      /** Nobody knows whether these devices have got it. */
      unconfirmed: unknown + not_attempted,
    })),
    v.check(
      ({ recipients, delivered, failed, unconfirmed }) => delivered + failed + unconfirmed === recipients,
    ),
    v.check(({ invalidTokens, failed }) => invalidTokens <= failed),
  ),
)
export type BroadcastResult = ReturnType<typeof Result.read>

/** How many devices a broadcast to this audience has reached. */
export function parseBroadcastResult(reply: unknown, target: Broadcast['target']): BroadcastResult {
  const result = Result.read(reply)
  if (result.target !== target) throw new TypeError('The result of another broadcast')
  return result
}

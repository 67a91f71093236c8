import { asRecord } from '@/lib/unknown'
import { useToast } from '@/shell/toasts/useToast'
import { channelLabel, isUnderWay, undeliveredText } from './deliveryWords'
import t from './publishingTexts'

type PublishResults = Record<string, unknown> | null | undefined

/** The channels that don't have the article: those that have failed, and those that will say so later. */
function missingOf(results: PublishResults) {
  const missing: { failed: string[]; late: string[] } = { failed: [], late: [] }
  for (const [channel, result] of Object.entries(results ?? {})) {
    const { success, state } = asRecord(result)
    const isLate = isUnderWay(state)
    if (success !== false && !isLate) continue
    missing[isLate ? 'late' : 'failed'].push(undeliveredText(channel, state))
  }
  return missing
}

export function reportPublishOutcome(results: PublishResults) {
  const { failed, late } = missingOf(results)
  const message = t('outcome.published')
  const failures = failed.join('; ').replaceAll('.;', ';')
  if (failures) useToast().answer('warning', t('outcome.partial', { message, failures }))
  else useToast().answer('success', [message, ...late].join('. '))
}

/** Tells how republishing to one channel went: done, still under way, or failed. */
export function reportRepublishOutcome(results: PublishResults, channel: string) {
  const { failed, late } = missingOf(results)
  if (failed[0]) useToast().answer('warning', failed[0])
  else if (late[0]) useToast().answer('info', late[0])
  else useToast().answer('success', t('outcome.republished', { channel: channelLabel(channel) }))
}

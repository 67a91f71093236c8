import type { Component } from 'vue'
import { translate } from '@/lib/texts'
import type { Tone } from '@/ui/tone'
import { conditionLooks } from '../../frame/conditionLooks'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'
import type instagramTexts from '../instagramTexts'
import '../instagramTexts'
import type deliveryTexts from './deliveryTexts'
import './deliveryTexts'
import { isStoryUnavailable, type PostCircumstances } from './deliveryRules'

type Key = Parameters<typeof deliveryTexts>[0] | Parameters<typeof instagramTexts>[0]
/** Looks up a text of `deliveryTexts` or the shared `instagramTexts`, which the bare imports above register. */
export const instagramDeliveryTexts = (key: Key) => translate(`adminInstagram.${key}`)

/** Removes the prefix that most of the service's Instagram error codes begin with. */
export const stripErrorCodePrefix = (code: string) => code.replace(/^INSTAGRAM_PUBLICATION_/, '')

const errorKeys: Record<string, Key> = {
  PROVIDER_REJECTED: 'delivery.rejected',
  PROVIDER_UNAVAILABLE: 'delivery.attemptFailed',
  MEDIA_PROCESSING: 'delivery.processing',
  PREPARATION_LIMIT: 'delivery.preparationExhausted',
  DISABLED: 'delivery.offline',
  STORIES_NOT_ADMITTED: 'storyUnavailable',
  PAUSED: 'delivery.paused',
  LIMIT: 'delivery.limit',
  QUOTA_EXHAUSTED: 'delivery.limit',
  PREVIEW_CHANGED: 'preview.changed',
  PREVIEW_EXPIRED: 'preview.changed',
  MEDIA_CHANGED: 'preview.changed',
  DUPLICATE: 'preview.duplicate',
  KIND_UNAPPROVED: 'preview.kindUnapproved',
  CONTAINER_UNAVAILABLE: 'delivery.noContainer',
  RECEIPT_UNCONFIRMED: 'delivery.unverified',
  CANCELLATION_UNSAFE: 'delivery.cancelUnsafe',
}

/** Why a post was refused, or a question about it. */
export function instagramDeliveryErrorKey(code: string | null): Key {
  const reason = stripErrorCodePrefix(code ?? '').replace(/^INSTAGRAM_/, '')
  if (Object.hasOwn(errorKeys, reason)) return errorKeys[reason]!
  if (/LINEAGE_|DUPLICATE_POLICY_INCOMPLETE/.test(reason)) return 'preview.originalUnverified'
  if (/REAUTH_REQUIRED|NOT_CONFIGURED|ACCOUNT_CHANGED/.test(reason)) return 'preview.connection'
  return 'delivery.failed'
}

/** How far a post has come. */
export function deliveryStatusKey(
  status: InstagramDeliveryStatus | undefined,
  { kind, isStale, isHeld }: PostCircumstances,
): Key {
  if (!status) return 'delivery.loading'
  const { state, verified, error } = status
  const isStory = kind === 'STORIES'
  if (state === 'cancelled') return 'delivery.cancelled'
  if (isStale) return 'preview.stale'
  if (isHeld) return 'delivery.needsCheck'
  if (state === 'sent' && verified) return isStory ? 'delivery.storyVerified' : 'delivery.verified'
  if (state === 'sent') return isStory ? 'delivery.storyAcknowledged' : 'delivery.acknowledged'
  if (status.preparationExhausted) return 'delivery.preparationExhausted'
  if (isStoryUnavailable(status, kind)) return 'storyUnavailable'
  if (state === 'retryable') return instagramDeliveryErrorKey(error)
  return state === 'preparing' || state === 'dispatching' ? 'delivery.processing' : 'delivery.ready'
}

const { ok, unknown, warning } = conditionLooks
const calm: Partial<Record<Key, { tone: Tone; icon?: Component }>> = {
  'delivery.loading': unknown,
  'delivery.ready': unknown,
  'delivery.publishing': unknown,
  'delivery.processing': unknown,
  'delivery.cancelled': { tone: 'none' },
  'delivery.acknowledged': ok,
  'delivery.storyAcknowledged': ok,
  'delivery.verified': ok,
  'delivery.storyVerified': ok,
}
/** Tone and icon for a delivery text; whatever isn't listed as harmless is a warning. */
export const deliveryLook = (key: Key) => calm[key] ?? warning

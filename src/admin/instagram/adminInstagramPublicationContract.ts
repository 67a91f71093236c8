import * as v from 'valibot'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'

/* A post can't be taken back: nobody acts on a reply about one that contradicts itself. */

const read = <Reply, Read>(schema: v.GenericSchema<Reply, Read>, reply: unknown) =>
  defineContract('INSTAGRAM_PUBLICATION_INVALID_RESPONSE', schema).read(reply)

export const INSTAGRAM_DELIVERY_STATES = [
  'pending',
  'preparing',
  'dispatching',
  'sent',
  'retryable',
  'uncertain',
  'cancelled',
] as const
export type InstagramDeliveryState = (typeof INSTAGRAM_DELIVERY_STATES)[number]

export const INSTAGRAM_KINDS = ['IMAGE', 'CAROUSEL', 'REELS', 'STORIES'] as const
export type InstagramKind = (typeof INSTAGRAM_KINDS)[number]

/** What was approved; only stories tell their medium. */
export interface ApprovedKind {
  kind: InstagramKind
  mediaType?: 'IMAGE' | 'VIDEO'
}

export const anyUuid = v.pipe(v.string(), v.regex(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/))
/** Ids of Instagram are too long for numbers. */
const instagramId = v.pipe(v.string(), v.regex(/^[1-9]\d{0,63}$/))
const errorCode = v.pipe(v.string(), v.regex(/^(INSTAGRAM|ARTICLE_PUBLICATION)_[A-Z_]{1,80}$/))
const state = v.picklist(INSTAGRAM_DELIVERY_STATES)
const success = v.literal(true)
const off = v.optional(v.boolean(), false)

const host = parseUrl(settings.hosts.instagram || settings.links.instagram)?.host

/** The address of a post, or null for anything that leads elsewhere. */
function normalizeInstagramPermalink(address: string): string | null {
  const url = parseUrl(address)
  const isPost =
    url?.href === `https://${host}${url?.pathname}` && /^\/(p|reel)\/[\w-]+\/$/.test(url.pathname)
  return isPost ? url.href : null
}
const permalink = v.nullable(v.pipe(v.string(), v.transform(normalizeInstagramPermalink), v.string()))

/** Replies about stories say which they mean; they have no address of their own. */
const echo = { kind: v.optional(v.unknown()), mediaType: v.optional(v.unknown()) }
const isAbout = ({ kind, mediaType }: ApprovedKind, reply: { kind?: unknown; mediaType?: unknown }) =>
  kind !== 'STORIES' || (reply.kind === kind && Boolean(mediaType) && reply.mediaType === mediaType)
const hasItsAddress = ({ kind }: ApprovedKind, reply: { verified: boolean; permalink: string | null }) =>
  (reply.permalink !== null) === (reply.verified && kind !== 'STORIES')

/** Nobody knows what has become of it: somebody has to look. */
const isReviewed = (reply: { state: InstagramDeliveryState | null; requiresReview: boolean }) =>
  reply.requiresReview || (reply.state !== 'dispatching' && reply.state !== 'uncertain')

const Controls = v.pipe(
  object({
    success,
    revision: v.union([v.literal('none'), anyUuid]),
    paused: v.boolean(),
    runtimeEnabled: v.boolean(),
    projectAiEnabled: v.optional(v.boolean()),
    newsAiEnabled: v.optional(v.boolean()),
    projectVideoAiEnabled: v.optional(v.boolean()),
    dailyLimit: v.pipe(wholeNumber, v.minValue(1), v.maxValue(20)),
    used: wholeNumber,
    remaining: wholeNumber,
    maxDailyLimit: v.literal(20),
    windowHours: v.literal(24),
  }),
  v.check(({ dailyLimit, used, remaining }) => remaining === Math.max(0, dailyLimit - used)),
  v.transform(({ projectAiEnabled, newsAiEnabled, projectVideoAiEnabled, ...reply }) => ({
    revision: reply.revision,
    paused: reply.paused,
    runtimeEnabled: reply.runtimeEnabled,
    /* Services that don't know a permission leave it out. */
    projectAiSupported: projectAiEnabled !== undefined,
    projectAiEnabled: projectAiEnabled === true,
    newsAiSupported: newsAiEnabled !== undefined,
    newsAiEnabled: newsAiEnabled === true,
    projectVideoAiSupported: projectVideoAiEnabled !== undefined,
    projectVideoAiEnabled: projectVideoAiEnabled === true,
    dailyLimit: reply.dailyLimit,
    used: reply.used,
    remaining: reply.remaining,
  })),
)
/** What the service may publish by itself, and how much. */
export const parseInstagramPublicationControls = (reply: unknown) => read(Controls, reply)
export type InstagramPublicationControls = v.InferOutput<typeof Controls>

const DeliveryStatus = (approved: ApprovedKind) =>
  v.pipe(
    object({
      success,
      ...echo,
      runtimeEnabled: v.boolean(),
      /** The article has been changed since it was approved. */
      stale: v.boolean(),
      storiesEnabled: off,
      preparationExhausted: off,
      /** Null: it was never approved. */
      state: v.nullable(state),
      previewId: v.nullable(anyUuid),
      deliveryId: v.nullable(anyUuid),
      generation: v.nullable(v.pipe(wholeNumber, v.minValue(1))),
      attempts: wholeNumber,
      mediaId: v.nullable(instagramId),
      verified: v.boolean(),
      permalink,
      /** Nobody knows what has become of it. */
      requiresReview: v.boolean(),
      error: v.nullable(errorCode),
    }),
    v.check(reply => isAbout(approved, reply) && hasItsAddress(approved, reply) && isReviewed(reply)),
    v.check(reply =>
      [reply.deliveryId, reply.generation].every(id => (id === null) === (reply.state === null)),
    ),
    v.check(reply => reply.state !== 'sent' || reply.mediaId !== null || reply.requiresReview),
    v.check(reply => !reply.verified || (reply.state === 'sent' && !reply.requiresReview)),
    v.transform(({ success: _, kind: _kind, mediaType: _mediaType, ...status }) => status),
  )
/** How far an approved version has come. */
export const parseInstagramDeliveryStatus = (reply: unknown, approved: ApprovedKind) =>
  read(DeliveryStatus(approved), reply)
export type InstagramDeliveryStatus = ReturnType<typeof parseInstagramDeliveryStatus>

const PublishResult = (approved: ApprovedKind) =>
  v.variant('success', [
    v.pipe(
      v.object({
        success,
        ...echo,
        runtimeEnabled: v.boolean(),
        state: v.literal('sent'),
        mediaId: instagramId,
        verified: v.boolean(),
        permalink,
        /** It was out before. */
        skipped: v.boolean(),
      }),
      v.check(reply => isAbout(approved, reply) && hasItsAddress(approved, reply)),
      v.transform(({ kind: _kind, mediaType: _mediaType, ...result }) => result),
    ),
    v.pipe(
      v.object({
        success: v.literal(false),
        runtimeEnabled: v.boolean(),
        state,
        error: errorCode,
        retryable: v.boolean(),
        requiresReview: v.boolean(),
      }),
      v.check(reply => isReviewed(reply)),
    ),
  ])
/** What came of an attempt to publish. */
export const parseInstagramPublishResult = (reply: unknown, approved: ApprovedKind) =>
  read(PublishResult(approved), reply)

const Quota = v.pipe(
  object({
    success,
    accountId: instagramId,
    used: wholeNumber,
    total: wholeNumber,
    remaining: wholeNumber,
    windowSeconds: v.pipe(wholeNumber, v.minValue(1)),
    checkedAt: time,
  }),
  v.check(({ used, total, remaining }) => remaining === Math.max(0, total - used)),
  v.transform(({ success: _, accountId: _accountId, ...quota }) => quota),
)
/** How much Instagram lets the account publish. */
export const parseInstagramQuota = (reply: unknown) => read(Quota, reply)
export type InstagramQuota = v.InferOutput<typeof Quota>

const Container = v.pipe(
  object({
    success,
    containerId: instagramId,
    accountId: instagramId,
    status: v.picklist(['EXPIRED', 'ERROR', 'FINISHED', 'IN_PROGRESS', 'PUBLISHED']),
    checkedAt: time,
  }),
  v.transform(({ status, checkedAt }) => ({ status, checkedAt })),
)
/** How far Instagram is with the media. */
export const parseInstagramContainerStatus = (reply: unknown) => read(Container, reply)
export type InstagramContainerStatus = v.InferOutput<typeof Container>

type Sent = ApprovedKind & { articleId: number; deliveryId: string; mediaId: string }
const Verified = ({ articleId, deliveryId, mediaId, ...approved }: Sent) =>
  v.pipe(
    object({
      success,
      articleId: v.literal(articleId),
      deliveryId: v.pipe(anyUuid, v.literal(deliveryId)),
      mediaId: v.pipe(instagramId, v.literal(mediaId)),
      accountId: instagramId,
      state: v.literal('sent'),
      verified: v.literal(true),
      kind: v.picklist(INSTAGRAM_KINDS),
      mediaType: echo.mediaType,
      permalink,
      publishedAt: time,
      checkedAt: time,
    }),
    v.check(reply => isAbout(approved, reply) && hasItsAddress(approved, reply)),
    v.check(({ kind, permalink }) =>
      kind === 'STORIES' ? !permalink : permalink?.split('/')[3] === (kind === 'REELS' ? 'reel' : 'p'),
    ),
    v.transform(({ mediaId, permalink, verified }) => ({ mediaId, permalink, verified })),
  )
/** The post as it was found at Instagram. */
export const parseInstagramVerifyResult = (reply: unknown, sent: Sent) => read(Verified(sent), reply)

interface Pending {
  articleId: number
  deliveryId: string
  previewId: string
}
const Cancelled = ({ articleId, deliveryId, previewId }: Pending) =>
  v.pipe(
    object({
      success,
      state: v.literal('cancelled'),
      articleId: v.pipe(wholeNumber, v.minValue(1), v.literal(articleId)),
      deliveryId: v.pipe(anyUuid, v.literal(deliveryId)),
      previewId: v.pipe(anyUuid, v.literal(previewId)),
      /** It was cancelled before. */
      duplicate: v.boolean(),
    }),
    v.transform(({ state }) => ({
      state,
      requiresReview: false,
      error: 'INSTAGRAM_PUBLICATION_CANCELLED',
    })),
  )
/** A delivery that won’t go out any more. */
export const parseInstagramCancelResult = (reply: unknown, pending: Pending) =>
  read(Cancelled(pending), reply)

import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { settings } from '@/settings'
import { resolveAssetUrl } from '@/shell/mediaUrls'
import { anyUuid, INSTAGRAM_DELIVERY_STATES } from '../adminInstagramPublicationContract'

/* What the service has made of an article for Instagram, and what has been approved of it. */

export const LONGEST_CAPTION = 2200
/** The length of a caption as Instagram counts it: a smiling face is one letter. */
export const captionLength = (caption: string) => [...caption].length

const hash = v.pipe(v.string(), v.regex(/^[\da-f]{64}$/))
const from = (least: number, most = Infinity) =>
  v.pipe(v.number(), v.safeInteger(), v.minValue(least), v.maxValue(most))
/** A field that must not be there. */
const none = v.optional(v.never())

const ending = { 'image/jpeg': 'jpg', 'video/mp4': 'mp4' }
interface PreparedFile {
  url: string
  sha256: string
  contentType: keyof typeof ending
}
const pathOf = ({ sha256, contentType }: PreparedFile) =>
  `/uploads/articles/instagram_${sha256}.${ending[contentType]}`
const isOurs = (file: PreparedFile) =>
  [settings.origin, settings.mediaOrigin].some(origin => file.url === origin + pathOf(file))

/** Where the prepared file can be seen: the service has it, too. */
export const instagramAssetDisplayUrl = (file: PreparedFile) => resolveAssetUrl(pathOf(file))!

const file = { url: v.string(), sha256: hash, sourceSha256: hash }
const upright = { width: v.literal(1080), height: v.literal(1920) }
const photo = { ...file, contentType: v.literal('image/jpeg'), bytes: from(1, 8 * 1024 ** 2) }
const film = { ...file, ...upright, contentType: v.literal('video/mp4'), fps: v.literal(30) }

const Photo = v.pipe(
  object({ ...photo, width: from(320, 1440), height: from(1) }),
  v.check(({ width, height }) => width / height >= 0.8 && width / height <= 1.91),
)
const Reel = object({ ...film, bytes: from(1, 300 * 1024 ** 2), durationMs: from(3000, 900_000) })
const StoryPhoto = v.strictObject({ ...photo, ...upright })
const StoryFilm = v.strictObject({ ...film, bytes: from(1, 100_000_000), durationMs: from(3000, 60_000) })

/** One failed picture, and the version that may take its place. */
const Correction = object({
  predecessorId: anyUuid,
  predecessorGeneration: v.literal(1),
  predecessorPreviewId: anyUuid,
  predecessorDigest: hash,
  attemptLimit: v.literal(1),
})

const words = { isAiGenerated: v.boolean(), urls: v.array(v.string()) }
const post = <Kind extends string>(kind: Kind) =>
  object({
    ...words,
    kind: v.literal(kind),
    caption: v.pipe(
      v.string(),
      v.check(caption => captionLength(caption) <= LONGEST_CAPTION),
    ),
  })
const story = <Type extends string>(type: Type) =>
  v.strictObject({ ...words, kind: v.literal('STORIES'), mediaType: v.literal(type), caption: v.literal('') })

const plain = { previewId: anyUuid, targetUsername: v.literal(settings.instagramAccount) }
const others = { ...plain, authorization: none, correction: none }
const Version = v.pipe(
  v.union([
    object({
      ...plain,
      variant: post('IMAGE'),
      assets: v.pipe(v.array(Photo), v.length(1)),
      authorization: v.optional(v.literal('project_ai')),
      correction: v.optional(Correction),
    }),
    object({
      ...others,
      variant: post('CAROUSEL'),
      assets: v.pipe(v.array(Photo), v.minLength(2), v.maxLength(10)),
    }),
    object({ ...others, variant: post('REELS'), assets: v.pipe(v.array(Reel), v.length(1)) }),
    object({ ...others, variant: story('IMAGE'), assets: v.pipe(v.array(StoryPhoto), v.length(1)) }),
    object({ ...others, variant: story('VIDEO'), assets: v.pipe(v.array(StoryFilm), v.length(1)) }),
  ]),
  v.check(({ assets }) => new Set(assets.map(({ sha256 }) => sha256)).size === assets.length),
  v.check(({ assets }) => assets.every(isOurs)),
  v.check(
    ({ variant: { urls }, assets }) =>
      urls.length === assets.length && assets.every(({ url }, index) => url === urls[index]),
  ),
)
export type InstagramPreview = v.InferOutput<typeof Version>

const ApprovedPreview = v.intersect([Version, object({ approvedAt: from(1) })])
const PreparedPreview = v.intersect([Version, object({ expiresAt: from(1), authorization: none })])

const storiesEnabled = v.optional(v.boolean(), false)

const ApprovalStatus = defineContract(
  'INSTAGRAM_APPROVAL_INVALID',
  v.pipe(
    object({
      runtimeEnabled: v.boolean(),
      /** The article has been changed since. */
      stale: v.boolean(),
      state: v.nullable(v.picklist(INSTAGRAM_DELIVERY_STATES)),
      approved: v.nullable(ApprovedPreview),
      /** The delivery whose picture may be replaced. */
      correctionAvailable: v.nullish(object({ predecessorId: anyUuid }), null),
      storiesEnabled,
    }),
    v.check(
      ({ correctionAvailable, state, approved, stale }) =>
        !correctionAvailable || (state === 'retryable' && Boolean(approved) && !stale),
    ),
  ),
)
/** What has been approved of an article, and how far it has come. */
export const parseInstagramApprovalStatus = ApprovalStatus.read
export type InstagramApprovalStatus = ReturnType<typeof parseInstagramApprovalStatus>

/** What can be approved, with the token that says so. */
export const parseInstagramPreparedPreview = defineContract(
  'INSTAGRAM_PREVIEW_INVALID',
  object({
    runtimeEnabled: v.boolean(),
    previewToken: v.pipe(v.string(), v.maxLength(65536), v.regex(/^[\w-]+\.[\w-]{43}$/)),
    preview: PreparedPreview,
    storiesEnabled,
  }),
).read
export type InstagramPreparedPreview = ReturnType<typeof parseInstagramPreparedPreview>

/** The approval that has just been saved. Whether stories can be sent it may leave out: what was known of it holds. */
export function parseInstagramApproval(
  reply: Record<string, unknown>,
  { previewId }: InstagramPreview,
  storiesEnabled?: boolean,
): InstagramApprovalStatus {
  const status = parseInstagramApprovalStatus({
    storiesEnabled,
    ...reply,
    stale: false,
    correctionAvailable: null,
  })
  if (status.state !== 'pending' || status.approved?.previewId !== previewId) {
    throw new TypeError('Another version has been approved')
  }
  return status
}

/*
 * Turns an article and an administrator’s wish into a version for Instagram, and shapes that
 * version for display. makeVersion checks the chosen media against the article, has a copy of each
 * file stored through prepareMedium, and records sourceOf, which is compared later to notice that
 * the article has changed. correctionOf ties a version to the one it mends, and previewOf gives
 * out what a client may see, without the source.
 */
import { createHmac, randomBytes, randomUUID } from 'node:crypto'
import type { InstagramKind } from '../../../src/admin/instagram/adminInstagramPublicationContract'
import { fingerprint } from '../../fingerprint'
import { invalid, refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import type { State } from '../../state'
import { keepArticleFile } from '../../uploads'
import type { Article } from '../articles/article'

type MediaType = 'IMAGE' | 'VIDEO'

/** An article as it would stand in Instagram. */
export interface InstagramVersion {
  /**
   * New at every preparation, so the same wish prepared twice gives two different versions.
   */
  previewId: string
  /** What it was made from, to tell whether the article has changed since. */
  source: string
  kind: InstagramKind
  /** Only of stories. */
  mediaType?: MediaType
  caption: string
  isAiGenerated: boolean
  assets: ReturnType<typeof prepareMedium>[]
  /** It mends a picture that was refused. */
  correction?: {
    predecessorId: string
    predecessorGeneration: 1
    predecessorPreviewId: string
    /**
     * Covers the whole earlier version, including its source and assets.
     */
    predecessorDigest: string
    attemptLimit: 1
  }
}

/** Waits for somebody to approve it. */
export interface PreparedVersion {
  article_id: number
  version: InstagramVersion
  expiresAt: number
}

interface Wish {
  kind: InstagramKind
  mediaType?: MediaType
  caption: string
  isAiGenerated: boolean
  mediaUrls: string[]
}

/**
 * The main picture comes first, and the set drops it where image_urls repeats it.
 */
const picturesOf = ({ image_url, image_urls }: Article) => [...new Set([image_url, ...image_urls])]
const filmsOf = ({ video_url, video_urls }: Article) => [...new Set([video_url, ...video_urls])]

/** All that people see of an article. */
export function sourceOf(article: Article) {
  const { title, preview_text, content } = article
  // Serialised as nested arrays, so that text moved from the title to the preview text still
  // changes the result. Media count by address and order.
  return fingerprint(JSON.stringify([title, preview_text, content, picturesOf(article), filmsOf(article)]))
}

export function makeVersion(
  state: State,
  article: Article,
  { kind, mediaType, caption, isAiGenerated, mediaUrls }: Wish,
): InstagramVersion {
  // Stories without a mediaType count as a picture.
  const isFilm = kind === 'REELS' || (kind === 'STORIES' && mediaType === 'VIDEO')
  const offered = isFilm ? filmsOf(article) : picturesOf(article)
  // This also has to catch an empty list, for which every() below would be true: an IMAGE with no
  // address has length 0, not 1.
  const fits = kind === 'CAROUSEL' ? mediaUrls.length > 1 : mediaUrls.length === 1
  if (!fits || !mediaUrls.every(address => offered.includes(address))) {
    throw invalid('Выберите материалы этой статьи', 'INSTAGRAM_PUBLICATION_INVALID')
  }
  return {
    previewId: randomUUID(),
    source: sourceOf(article),
    kind,
    mediaType: kind === 'STORIES' ? mediaType : undefined,
    caption,
    isAiGenerated,
    assets: mediaUrls.map(address => prepareMedium(state, kind, address, isFilm)),
  }
}

/** The article’s own file under a second name. Nothing is rendered: only its sizes are those that Instagram wants. */
function prepareMedium(state: State, kind: InstagramKind, address: string, isFilm: boolean) {
  const file = state.uploads.get(address)
  // The address belongs to the article, but its file isn’t among the uploads here, so there is
  // nothing to copy.
  if (!file) {
    throw refusedByCode(409, 'INSTAGRAM_PUBLICATION_LINEAGE_UNAVAILABLE', 'Оригинал хранится не здесь')
  }
  const { type, bytes } = file
  // Made from kind and address, not from the bytes: the same picture gets one name as IMAGE and
  // another in a CAROUSEL, and the same name each time it is prepared again.
  const name = fingerprint(`${kind} ${address}`)
  // Films and stories are given as 1080 × 1920, other pictures as 1080 × 1350.
  const isTall = isFilm || kind === 'STORIES'
  return {
    path: keepArticleFile(state, { type, bytes }, `instagram_${name}`),
    sha256: name,
    sourceSha256: fingerprint(bytes),
    contentType: isFilm ? 'video/mp4' : 'image/jpeg',
    bytes: isFilm ? bytes.length : Math.min(bytes.length, 8 * 1024 * 1024),
    width: 1080,
    height: isTall ? 1920 : 1350,
    ...(isFilm && { durationMs: 15_000, fps: 30 }),
  }
}

/** What corrects an earlier version names it. */
export const correctionOf = (id: string, version: InstagramVersion): InstagramVersion['correction'] => ({
  predecessorId: id,
  predecessorGeneration: 1,
  predecessorPreviewId: version.previewId,
  predecessorDigest: fingerprint(JSON.stringify(version)),
  attemptLimit: 1,
})

/** A version as administrators look at it. */
export function previewOf(
  { previewId, kind, mediaType, caption, isAiGenerated, assets, correction }: InstagramVersion,
  { origin, instagramAccount }: Service['settings'],
) {
  // The inner path is swapped for an absolute address; the other properties of the asset stay.
  const shown = assets.map(({ path, ...asset }) => ({ url: origin + path, ...asset }))
  const urls = shown.map(({ url }) => url)
  return {
    previewId,
    targetUsername: instagramAccount,
    variant: { kind, mediaType, caption, isAiGenerated, urls },
    assets: shown,
    correction,
  }
}

/**
 * Drawn anew whenever the module loads, so the same text is signed differently after a restart.
 */
const secret = randomBytes(32)
/**
 * The text, a dot and its HMAC in base64url. Approval looks the token up as a whole and doesn’t
 * take it apart.
 */
export const signed = (text: string) =>
  `${text}.${createHmac('sha256', secret).update(text).digest('base64url')}`

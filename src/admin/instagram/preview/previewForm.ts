import type { AdminArticle } from '../../articles/adminArticle'
import { articleImageUrls, articleVideoUrls, stripProjectMarker } from '../../articles/articleContent'
import type { InstagramKind } from '../adminInstagramPublicationContract'
import { captionLength, LONGEST_CAPTION } from './instagramPreviewContract'

export const kindNameKeys = {
  IMAGE: 'preview.image',
  CAROUSEL: 'preview.carousel',
  REELS: 'preview.reel',
  STORIES: 'preview.story',
} as const satisfies Record<InstagramKind, string>

/** What is chosen of an article for Instagram. */
export interface PreviewForm {
  kind: InstagramKind
  /** What a story shows. */
  mediaType: 'IMAGE' | 'VIDEO'
  chosen: string[]
  caption: string
  /** Nobody may forget to answer it. */
  isAiGenerated?: boolean
}

export const initialForm = ({ preview_text, title }: AdminArticle): PreviewForm => ({
  kind: 'IMAGE',
  mediaType: 'IMAGE',
  chosen: [],
  caption: stripProjectMarker(preview_text || title),
})

export const isFilm = ({ kind, mediaType }: Pick<PreviewForm, 'kind' | 'mediaType'>) =>
  kind === 'REELS' || (kind === 'STORIES' && mediaType === 'VIDEO')

/** All that the article has for this kind of post, in its order. */
export const mediaCandidatesOf = (article: AdminArticle, form: PreviewForm) =>
  isFilm(form) ? articleVideoUrls(article) : articleImageUrls(article)

const chosenOf = (article: AdminArticle, form: PreviewForm) =>
  mediaCandidatesOf(article, form).filter(address => form.chosen.includes(address))

/** The first thing that is still to be done before it can be prepared. */
export function previewFormMistake(article: AdminArticle, form: PreviewForm) {
  const { length } = chosenOf(article, form)
  if (form.kind === 'CAROUSEL') {
    if (length < 2 || length > 10) return 'several'
  } else if (length !== 1) return 'one'
  if (form.kind !== 'STORIES' && captionLength(form.caption) > LONGEST_CAPTION) return 'caption'
  return form.isAiGenerated === undefined ? 'ai' : null
}

/** What the service is asked to prepare. */
export const preparationOf = (article: AdminArticle, form: PreviewForm) => ({
  kind: form.kind,
  ...(form.kind === 'STORIES' ? { caption: '', mediaType: form.mediaType } : { caption: form.caption }),
  isAiGenerated: form.isAiGenerated,
  mediaUrls: chosenOf(article, form),
})

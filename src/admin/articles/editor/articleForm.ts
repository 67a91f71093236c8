import * as v from 'valibot'
import type { AdminArticle } from '../adminArticle'
import { articleCategoryOf, articleImageUrls, articleVideoUrls, stripProjectMarker } from '../articleContent'

export const MOST_MEDIA = 10
export const LONGEST_MEDIA_URL = 1000
/** What the service takes; the short text counts with its marker. */
const LONGEST = { title: 500, preview_text: 500, content: 100_000 } as const
export type TextField = keyof typeof LONGEST

/** What is written in the editor. It outlives a reload, so it is checked when it comes back. */
export const ArticleForm = v.object({
  title: v.string(),
  content: v.string(),
  /** Without the marker of project material. */
  preview_text: v.string(),
  category: v.picklist(['news', 'project']),
  image_urls: v.array(v.string()),
  video_urls: v.array(v.string()),
  /** Of the first film. */
  video_thumbnail: v.string(),
  /** Where a new article goes when it is published at once. */
  to: v.object({ publishToTelegram: v.boolean(), publishToVK: v.boolean(), publishToMax: v.boolean() }),
})
export type ArticleForm = v.InferOutput<typeof ArticleForm>

export const formOf = (article?: AdminArticle): ArticleForm => ({
  title: article?.title ?? '',
  content: article?.content ?? '',
  preview_text: stripProjectMarker(article?.preview_text),
  category: articleCategoryOf(article),
  image_urls: articleImageUrls(article),
  video_urls: articleVideoUrls(article),
  video_thumbnail: article?.video_thumbnail ?? '',
  to: { publishToTelegram: true, publishToVK: true, publishToMax: true },
})

const MARKER = '[project] '

/** The short text as it is kept: older readers tell project material by its marker alone. */
export function composePreviewText(text: string | null, category: ArticleForm['category']): string {
  const plain = stripProjectMarker(text)
  return category === 'project' ? (MARKER + plain).trim() : plain
}

/** What is sent to the service. */
export const articleBody = (form: ArticleForm) => ({
  title: form.title,
  content: form.content,
  preview_text: composePreviewText(form.preview_text, form.category),
  category: form.category,
  image_url: form.image_urls[0] ?? '',
  image_urls: form.image_urls,
  video_url: form.video_urls[0] ?? '',
  video_urls: form.video_urls,
  video_thumbnail: form.video_thumbnail,
})

/** How many letters of a text there is room for. */
export const maxLengthOf = ({ category }: ArticleForm, field: TextField) =>
  LONGEST[field] - (field === 'preview_text' && category === 'project' ? MARKER.length : 0)

/** How many letters of a text are too many. */
export const charactersOverLimit = (form: ArticleForm, field: TextField) =>
  Math.max(0, articleBody(form)[field].length - LONGEST[field])

/*
 * Registers the routes with which administrators list, write and edit articles and upload their
 * media. Bodies pass ArticleBody and then checkMedia before addArticle or Object.assign touches
 * the state, so a refused request leaves nothing behind. Uploads are separate calls that return an
 * address for a later article body.
 */
import * as v from 'valibot'
import { rows, rowsUpTo } from '../../fields'
import { find, invalid, notFound } from '../../refusal'
import { FileReply } from '../../routes'
import type { Service } from '../../service'
import { keepArticleFile, pictures, receive, type FileRule } from '../../uploads'
import { addArticle, findUndeleted } from './article'

/**
 * The defaults are strings because they go through the same parsing as values from the query.
 */
const Page = v.object({
  limit: v.optional(rowsUpTo(100), '100'),
  offset: v.optional(rows, '0'),
  status: v.optional(v.picklist(['draft', 'published', 'archived'])),
})

const text = (most: number) => v.pipe(v.string(), v.maxLength(most))
/** An empty address is none. */
const address = v.pipe(
  text(1000),
  v.transform(address => address || null),
)
const addresses = v.pipe(v.array(text(1000)), v.maxLength(10))
/**
 * Serves for creating and replacing alike, so an edit must send every field. Unknown keys are
 * dropped, which keeps an id or status in the body from reaching the stored article.
 */
const ArticleBody = v.object({
  title: text(500),
  content: text(100_000),
  preview_text: text(500),
  category: v.picklist(['news', 'project']),
  image_url: address,
  image_urls: addresses,
  video_url: address,
  video_urls: addresses,
  video_thumbnail: text(1000),
})

const films: FileRule = {
  megabytes: 50,
  accepts: ({ type }) => /^video\/(mp4|webm|quicktime)$/.test(type),
  types: 'Подходят только видео MP4, WebM и MOV',
}

/** Stands in for whatever lies on other servers. */
const OUTSIDE_PICTURE = '/uploads/articles/leads.jpg'

/** What people read, as its authors write it. */
export function adminArticles({ admin, state }: Service) {
  const authors = admin('system_settings')

  authors('GET', '/articles', Page, ({ input: { limit, offset, status } }) => {
    // Works on a copy, newest first. ISO times sort correctly as text, and equal times fall back
    // to the higher id, so pages stay stable.
    const wanted = [...state.articles.values()]
      .filter(article => !status || article.status === status)
      .sort((a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id)
    return { articles: wanted.slice(offset, offset + limit), total: wanted.length }
  })

  authors('POST', '/articles', ArticleBody, ({ input, admin }) => {
    checkMedia(input)
    return { article: addArticle(state, { ...input, author_name: admin.full_name }) }
  })

  authors('PUT', '/articles/:id', ArticleBody, ({ input, params }) => {
    checkMedia(input)
    return { article: Object.assign(findUndeleted(state, params.id), input) }
  })

  authors('GET', '/articles/:id/source-image', ({ params }) => {
    const { image_url } = find(state.articles, params.id)
    // Only an article whose picture lies at an http or https address has a source image here; null
    // and local paths end in not found.
    if (!/^https?:/i.test(image_url ?? '')) throw notFound()
    return new FileReply(find(state.uploads, OUTSIDE_PICTURE))
  })

  authors('POST', '/upload/article-image', ({ files }) => ({
    url: keepArticleFile(state, receive(files, 'image', pictures)),
  }))

  authors('POST', '/upload/article-video', ({ files }) => ({
    url: keepArticleFile(state, receive(files, 'video', films)),
    thumbnail_url: '',
  }))
}

function checkMedia({ image_url, image_urls, video_url, video_urls }: v.InferOutput<typeof ArticleBody>) {
  // An address counts once: image_url A with image_urls A and B makes 2. Each list may hold ten,
  // so the common limit needs this check.
  const media = new Set([image_url, ...image_urls, video_url, ...video_urls].filter(Boolean))
  if (media.size > 10) throw invalid('Не больше 10 фото и видео')
}

import { isRecord } from '@/lib/unknown'

type ArticleCategory = 'news' | 'project'

/** What an article is about. Older ones say it at the beginning of their short text. */
export function articleCategoryOf(article: unknown): ArticleCategory {
  const { category, preview_text } = isRecord(article) ? article : {}
  if (category === 'project' || category === 'news') return category
  return typeof preview_text === 'string' && projectMarker.test(preview_text) ? 'project' : 'news'
}

const projectMarker = /^\s*\[project\]\s*/i
export const stripProjectMarker = (text: string | null | undefined) =>
  (text ?? '').replace(projectMarker, '').trim()

/** All photos of an article, none twice. */
export const articleImageUrls = (article: unknown) => mediaOf(article, 'image_url', 'image_urls')
/** All films of an article, none twice. */
export const articleVideoUrls = (article: unknown) => mediaOf(article, 'video_url', 'video_urls')

function mediaOf(article: unknown, first: string, others: string) {
  if (!isRecord(article)) return []
  const list = article[others]
  const addresses = [article[first], ...(Array.isArray(list) ? list : [])]
    .filter(address => typeof address === 'string')
    .map(address => address.trim())
  return [...new Set(addresses)].filter(Boolean)
}

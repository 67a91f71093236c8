import * as v from 'valibot'
import type { Service } from '../service'

const Links = v.object({ urls: v.pipe(v.array(v.string()), v.minLength(1), v.maxLength(10)) })

/** The only page of the internet that can be looked at, and the article that stands in for it. */
const known = { url: 'https://news.invalid/most', articleId: '2', siteName: 'Городские новости' }

export function linkPreviews({ route, state }: Service) {
  route('POST', '/utils/link-previews', Links, ({ input }) => ({ data: input.urls.map(preview) }))

  function preview(url: string) {
    const article = url === known.url && state.articles.get(known.articleId)
    if (!article) return { url, error: 'NOT_FOUND' }
    const { title, content, image_url: image } = article
    const [description] = content.split('\n')
    return { url, title, description, image, favicon: null, siteName: known.siteName }
  }
}

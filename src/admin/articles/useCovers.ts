import { onScopeDispose, reactive, watch } from 'vue'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { parseUrl } from '@/lib/parseUrl'
import { useLatest } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { resolveAssetUrl } from '@/shell/mediaUrls'
import { adminFile } from '../frame/adminRequest'
import type { AdminArticle } from './adminArticle'
import type { ArticleList } from './useArticles'

const MOST_AT_ONCE = 30

function isOutside(address: string) {
  const url = parseUrl(address)
  return url?.protocol === 'https:' && url.origin !== location.origin
}

/** The covers in the list. Those that lie on other servers come by way of the service, one after the other. */
export function useCovers({ shown, find }: ArticleList) {
  /** Where the browser keeps each picture, by its own address. */
  const fetched = reactive(new Map<string, string>())
  const oneByOne = createSerialQueue()
  const { signal } = useLatest().start()

  watch(shown, (now, before) => {
    const known = new Set(before?.rows)
    now?.rows
      .filter(article => !known.has(article) && isOutside(article.image_url ?? ''))
      .filter(({ image_url }) => !fetched.has(image_url!))
      .slice(0, MOST_AT_ONCE)
      .forEach(article => void oneByOne(() => fetchCover(article)))
  })

  async function fetchCover({ id, image_url: address }: AdminArticle) {
    // The service gives the cover that the article has now.
    const isStill = () => !signal.aborted && find(id)?.image_url === address
    if (!address || fetched.has(address) || !isStill()) return
    try {
      const picture = await adminFile(`/articles/${id}/source-image`, { signal, keepsSignIn: true })
      if (isStill() && picture.type.startsWith('image/')) fetched.set(address, URL.createObjectURL(picture))
    } catch (failure) {
      logger.warn('The cover of an article has not come:', failure)
    }
  }
  onScopeDispose(() => fetched.forEach(picture => URL.revokeObjectURL(picture)))

  return ({ image_url }: AdminArticle) =>
    image_url && isOutside(image_url) ? fetched.get(image_url) : resolveAssetUrl(image_url)
}

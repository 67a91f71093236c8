import { useAdminChange } from '../../frame/useAdminChange'
import type { AdminArticle } from '../adminArticle'
import type { ArticleList } from '../useArticles'

/** Where a new article goes at once. */
export interface Destinations {
  publishToTelegram: boolean
  publishToVK: boolean
  publishToMax: boolean
}

/** Brings articles to the site and to the channels, and back. */
export function usePublishing(list: ArticleList) {
  const change = useAdminChange(list)
  return {
    change,
    publish(_article: AdminArticle) {},
    republish(_article: AdminArticle, _channel: 'telegram' | 'vk' | 'max') {},
    remove(_article: AdminArticle) {},
    review(_article: AdminArticle) {},
    /** For the editor: whether the article exists now, published or as a draft. */
    createAndPublish: async (_body: object, _to: Destinations): Promise<boolean> => false,
  }
}
export type Publishing = ReturnType<typeof usePublishing>

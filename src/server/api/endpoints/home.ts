import { query, uncached, type Abortable } from '../requestOptions'
import { GET } from '../send'

/** What goes on in Kivrel: figures, people and news. */
export const homeApi = {
  getPublicStats: (options?: Abortable) => GET`/stats/public`(options),
  getOwnStats: (options?: Abortable) => GET`/stats/user`(options),
  getOnlineHelpers: (options?: Abortable) => GET`/users/online-helpers`(uncached, options),
  getAllUsers: (page: { limit: number; offset: number }, options?: Abortable) =>
    GET`/users/all`(query(page), options),
  getPublishedArticles: (params: { limit: number; view: string }, options?: Abortable) =>
    GET`/articles/published`(query(params), options),
  getArticle: (articleId: number, options?: Abortable) => GET`/articles/${articleId}`(options),
  getDashboardBlocks: (options?: Abortable) => GET`/dashboard-blocks/active`(options),
}

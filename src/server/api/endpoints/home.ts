import { query, unshared, type Abortable } from '../requestOptions'
import { GET } from '../send'

/** What goes on in Kivrel: figures, people and news. What changes by the minute is unshared. */
export const homeEndpoints = {
  getPublicStats: (options?: Abortable) => GET`/stats/public`(unshared, options),
  getOwnStats: (options?: Abortable) => GET`/stats/user`(unshared, options),
  getOnlineHelpers: (options?: Abortable) => GET`/users/online-helpers`(unshared, options),
  getAllUsers: (page: { limit: number; offset: number }, options?: Abortable) =>
    GET`/users/all`(query(page), unshared, options),
  getPublishedArticles: (params: { limit: number; view: string }, options?: Abortable) =>
    GET`/articles/published`(query(params), unshared, options),
  getArticle: (articleId: number, options?: Abortable) => GET`/articles/${articleId}`(unshared, options),
  getDashboardBlocks: (options?: Abortable) => GET`/dashboard-blocks/active`(unshared, options),
}

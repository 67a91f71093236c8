import { useLoad } from '@/shell/loading/useLoad'
import { adminRequest } from '../../frame/adminRequest'
import { ArticleConnections } from '../adminArticle'

/** Whether the channels can be reached. */
export const useConnections = (fallback: () => string, explain?: Parameters<typeof useLoad>[2]) =>
  useLoad(
    async ({ signal }) =>
      ArticleConnections.read(await adminRequest('/articles/connections', { signal })).connections,
    fallback,
    explain,
  )

import { adminRequest } from '../../frame/adminRequest'
import {
  parseInstagramApproval,
  parseInstagramApprovalStatus,
  parseInstagramPreparedPreview,
  type InstagramPreparedPreview,
} from './instagramPreviewContract'

/** What the service is asked about an article on its way to Instagram. */
export function createPreviewApi(articleId: number) {
  const path = `/admin/integrations/instagram/articles/${articleId}`
  const post = (what: string, body: object, signal: AbortSignal, seconds: number) =>
    adminRequest(`${path}/${what}`, { method: 'POST', body, signal, seconds })

  return {
    status: async (signal: AbortSignal) =>
      parseInstagramApprovalStatus(await adminRequest(`${path}/preview`, { signal, seconds: 30 })),

    /** Films take minutes. */
    prepare: async (body: object, signal: AbortSignal) =>
      parseInstagramPreparedPreview(await post('preview', body, signal, 330)),

    approve: async (
      { previewToken, preview }: InstagramPreparedPreview,
      signal: AbortSignal,
      storiesEnabled?: boolean,
    ) => parseInstagramApproval(await post('approve', { previewToken }, signal, 30), preview, storiesEnabled),
  }
}

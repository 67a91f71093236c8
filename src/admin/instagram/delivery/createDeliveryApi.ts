import { asRecord } from '@/lib/unknown'
import { statusOf } from '@/server/api/requestErrors'
import { adminRequest } from '../../frame/adminRequest'
import {
  parseInstagramCancelResult,
  parseInstagramContainerStatus,
  parseInstagramDeliveryStatus,
  parseInstagramPublishResult,
  parseInstagramQuota,
  parseInstagramVerifyResult,
  type InstagramDeliveryStatus,
  type InstagramKind,
} from '../adminInstagramPublicationContract'

/** An approved version of an article. */
export interface ApprovedVersion {
  articleId: number
  previewId: string
  publicationKind: InstagramKind
  mediaType?: 'IMAGE' | 'VIDEO'
}

/** What the service is asked about an approved version. */
export function createDeliveryApi({
  articleId,
  previewId,
  publicationKind: kind,
  mediaType,
}: ApprovedVersion) {
  const approved = { kind, mediaType }
  const root = '/admin/integrations/instagram'
  const article = `${root}/articles/${articleId}`
  const ask = (path: string, signal: AbortSignal) => adminRequest(path, { signal, seconds: 45 })
  const post = (what: string, body: object, signal: AbortSignal) =>
    adminRequest(`${article}/publication/${what}`, { method: 'POST', body, signal, seconds: 45 })

  return {
    status: async (signal: AbortSignal) =>
      parseInstagramDeliveryStatus(await ask(`${article}/publication`, signal), approved),

    /** Instagram may take minutes. By the key the service knows a version that it has published already. */
    async publish(signal: AbortSignal) {
      const request = { method: 'POST', body: { previewId }, key: previewId, signal, seconds: 180 } as const
      const reply = await adminRequest(`${article}/publish`, request).catch(refusedReply)
      return parseInstagramPublishResult(reply, approved)
    },

    async verify({ deliveryId, mediaId }: InstagramDeliveryStatus, signal: AbortSignal) {
      const sent = { articleId, deliveryId: deliveryId!, mediaId: mediaId!, ...approved }
      return parseInstagramVerifyResult(await post('verify', {}, signal), sent)
    },

    async cancel({ deliveryId }: InstagramDeliveryStatus, signal: AbortSignal) {
      const pending = { previewId, deliveryId: deliveryId! }
      return parseInstagramCancelResult(await post('cancel', pending, signal), { articleId, ...pending })
    },

    quota: async (signal: AbortSignal) =>
      parseInstagramQuota(await ask(`${root}/publications/quota`, signal)),

    container: async (signal: AbortSignal) =>
      parseInstagramContainerStatus(await ask(`${article}/publication/container`, signal)),
  }
}

/** The service may say no in a reply that came through, and what has become of the post in the same breath. */
function refusedReply(failure: unknown) {
  if (statusOf(failure) !== 200) throw failure
  return asRecord(asRecord(failure).response).data
}

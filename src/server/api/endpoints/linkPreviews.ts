import { body } from '../requestOptions'
import { POST } from '../send'

const getMultipleLinkPreviews = (urls: string[]) => POST`/utils/link-previews`(body({ urls }))

export const linkPreviewsApi = {
  /** The reply with the one preview as its `data`, or null when there is none. */
  getLinkPreview: async (url: string) => {
    const reply = (await getMultipleLinkPreviews([url])) as { data?: unknown }
    return { ...reply, data: (Array.isArray(reply.data) && reply.data[0]) || null }
  },

  // Offered by the service, but used by no screen:
  getMultipleLinkPreviews,
  extractUrls: (text: string) => POST`/utils/extract-urls`(body({ text })),
}

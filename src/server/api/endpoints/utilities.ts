import { body } from '../requestOptions'
import { POST } from '../send'

export const utilityEndpoints = {
  /** The reply with the one preview as its `data`, or null when there is none. */
  getLinkPreview: async (url: string) => {
    const reply = (await POST`/utils/link-previews`(body({ urls: [url] }))) as { data?: unknown }
    return { ...reply, data: (Array.isArray(reply.data) && reply.data[0]) || null }
  },
}

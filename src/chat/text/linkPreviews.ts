import { shallowReactive } from 'vue'
import * as v from 'valibot'
import { lenient, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'

const LinkPreview = object({
  title: lenient(v.string()),
  description: lenient(v.string()),
  image: lenient(v.string()),
  favicon: lenient(v.string()),
  siteName: lenient(v.string()),
  error: v.optional(v.unknown()),
})
type LinkPreview = v.InferOutput<typeof LinkPreview>

/** What the service has found behind each address, for as long as the page lives; null where there is nothing. */
export const linkPreviews = shallowReactive(new Map<string, LinkPreview | 'loading' | null>())

export async function loadLinkPreview(url: string) {
  if (linkPreviews.has(url)) return
  linkPreviews.set(url, 'loading')
  try {
    const { success, data } = (await apiService.getLinkPreview(url)) as { success?: unknown; data?: unknown }
    // Another card of the same address asks again.
    if (!success || !data) return void linkPreviews.delete(url)
    const preview = v.parse(LinkPreview, data)
    linkPreviews.set(url, preview.error ? null : preview)
  } catch {
    linkPreviews.set(url, null)
  }
}

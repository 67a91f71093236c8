import { onScopeDispose, shallowReactive, watch, type Ref } from 'vue'
import { codedError } from '@/lib/codedError'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import type { AssistanceCasePhoto } from '../caseContracts'
import type { PendingPhoto } from './pendingPhotos'

const AT_ONCE = 2

/**
 * Addresses of what the photos of a case show, by their ids. They are private: the contents come with the signed-in
 * request, and the addresses end with the screen.
 */
export function usePhotoUrls(
  caseId: string,
  photos: Readonly<Ref<readonly AssistanceCasePhoto[]>>,
  waiting: Readonly<Ref<readonly PendingPhoto[]>>,
) {
  const addresses = shallowReactive(new Map<string, string>())
  /** Photos that could not be had, or that the browser can't read. */
  const failed = shallowReactive(new Set<string>())
  const loading = useLatest()

  const add = (id: string, content: Blob) => addresses.set(id, URL.createObjectURL(content))
  function revokeAllBut(ids: ReadonlySet<string>) {
    for (const [id, address] of addresses) {
      if (ids.has(id)) continue
      URL.revokeObjectURL(address)
      addresses.delete(id)
    }
  }
  onScopeDispose(() => revokeAllBut(new Set()))

  watch([photos, waiting], () => {
    const readable = photos.value.map(({ id }) => id).filter(id => !failed.has(id))
    revokeAllBut(new Set([...readable, ...waiting.value.map(({ id }) => id)]))
    for (const { id, file } of waiting.value) if (!addresses.has(id)) add(id, file)
  })
  watch(photos, now => {
    failed.clear()
    const run = loading.start()
    const missing = now.filter(({ id }) => !addresses.has(id)).values()
    for (let worker = 0; worker < AT_ONCE; worker++) void load(missing, run)
  })

  /** Several work on the photos that are left. */
  async function load(left: Iterable<AssistanceCasePhoto>, run: Run) {
    for (const photo of left) {
      try {
        const content = await fetchContent(caseId, photo, run)
        if (!run.current) return
        add(photo.id, content)
      } catch {
        if (!run.current) return
        failed.add(photo.id)
      }
    }
  }

  return { addresses, failed }
}

async function fetchContent(caseId: string, { id, mime_type, size }: AssistanceCasePhoto, run: Run) {
  const content = await apiService.getAssistanceCasePhoto(caseId, id, run)
  if (content instanceof Blob && content.type === mime_type && content.size === size) return content
  throw codedError('CASE_PHOTO_CONTENT_INVALID')
}

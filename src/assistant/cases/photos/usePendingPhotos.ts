import { shallowRef } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { soon } from '@/server/device/deviceDatabase'
import { logger } from '@/server/logger'
import { forgetPhoto, keepPhoto, pendingPhotosOf, type PendingPhoto } from './pendingPhotos'

/** The photos of a case that the service doesn't have yet, the oldest first: on this page, and on the device. */
export function usePendingPhotos(caseId: string) {
  const waiting = shallowRef<readonly PendingPhoto[]>([])
  /** The ids of the photos that the device has. The others exist only on this page. */
  const stored = new Set<string>()
  const run = useLatest().start()
  const ownerId = useOwnerId().value

  /** Whether the device has it for good. */
  const store = (doing: Promise<unknown>) =>
    doing.then(
      () => true,
      error => {
        logger.warn('A photo of a case could not be kept on the device', error)
        return false
      },
    )
  void store(
    pendingPhotosOf(caseId).then(kept => {
      for (const { id } of kept) stored.add(id)
      if (run.current) waiting.value = [...kept, ...waiting.value]
    }),
  )

  return {
    waiting,
    /** As it is by now; null once another tab has sent it or given it up. */
    async renewed(photo: PendingPhoto): Promise<PendingPhoto | null> {
      if (!stored.has(photo.id)) return photo
      const kept = await soon(pendingPhotosOf(caseId)).catch(() => [photo])
      return kept.find(({ id }) => id === photo.id) ?? null
    },
    async keep(photo: PendingPhoto) {
      const others = waiting.value.filter(({ id }) => id !== photo.id)
      waiting.value = [...others, photo].sort((one, other) => one.chosenAt - other.chosenAt)
      const isStored = await store(soon(keepPhoto(photo, ownerId)))
      if (isStored) stored.add(photo.id)
      return isStored
    },
    drop(photo: PendingPhoto) {
      waiting.value = waiting.value.filter(({ id }) => id !== photo.id)
      return store(forgetPhoto(photo))
    },
  }
}

export type PendingPhotos = ReturnType<typeof usePendingPhotos>

import { shallowRef } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { forgetPhoto, keepPhoto, keptPhotosOf, type KeptPhoto } from './keptPhotos'

/** The photos of a case that the service doesn't have yet, the oldest first: on this page, and on the device. */
export function useKeptPhotos(caseId: string) {
  const waiting = shallowRef<readonly KeptPhoto[]>([])
  const run = useLatest().start()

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
    keptPhotosOf(caseId).then(kept => {
      if (run.current) waiting.value = [...kept, ...waiting.value]
    }),
  )

  return {
    waiting,
    keep(photo: KeptPhoto) {
      const others = waiting.value.filter(({ id }) => id !== photo.id)
      waiting.value = [...others, photo].sort((one, other) => one.chosenAt - other.chosenAt)
      return store(keepPhoto(photo))
    },
    drop(photo: KeptPhoto) {
      waiting.value = waiting.value.filter(({ id }) => id !== photo.id)
      return store(forgetPhoto(photo))
    },
  }
}

export type KeptPhotos = ReturnType<typeof useKeptPhotos>

import { computed, ref, shallowRef } from 'vue'
import { codedError, hasCode } from '@/lib/codedError'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { devicePlatform, isNativeShell } from '@/lib/nativeShell'
import { useLatest } from '@/lib/useLatest'
import { pickPhotos, toPickedPhoto } from '@/phone/cameraService'
import { chooseFiles } from '@/phone/chooseFiles'
import { compressImage } from '@/server/compressImage'
import { logger } from '@/server/logger'
import type { FormMessageState } from './useFormMessage'

export const REQUEST_IMAGE_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/webp', 'image/gif']
export const MOST_PHOTOS = 5
/** As it is sent: new phones take larger ones. */
const LARGEST_PHOTO = 10 * 1024 * 1024

export interface RequestPhotoItem {
  file: Blob
  /** A data URL; empty until the picture has been read. */
  preview: string
}

/** Up to five pictures of the trouble, made small enough for a weak line. */
export function useRequestPhotos({ sayBriefly }: FormMessageState) {
  const photos = shallowRef<RequestPhotoItem[]>([])
  /** The phone's gallery lies over the page. */
  const isPicking = ref(false)
  const picking = useLatest()
  /** Several large pictures at once are too much for some phones. */
  const inOrder = createSerialQueue()

  async function add() {
    const run = picking.start()
    try {
      const files = await choose(MOST_PHOTOS - photos.value.length)
      if (run.current) take(files)
    } catch (error) {
      if (!run.current) return
      // Not every phone keeps to the limit in its own gallery.
      sayBriefly(hasCode(error, 'PHOTO_PICKER_LIMIT_EXCEEDED') ? 'error.maxImages' : 'error.imageRead')
      logger.warn('No photos came from the gallery', error)
    }
  }

  async function choose(limit: number): Promise<File[]> {
    if (!isNativeShell() || devicePlatform() !== 'android')
      return chooseFiles({ accept: REQUEST_IMAGE_TYPES.join(), multiple: true })
    isPicking.value = true
    try {
      const picked = await pickPhotos({ limit })
      return picked.map(({ blob }, index) => nameFile(blob, index))
    } finally {
      isPicking.value = false
    }
  }

  function take(files: File[]) {
    if (photos.value.length + files.length > MOST_PHOTOS) return sayBriefly('error.maxImages')
    for (const file of files) {
      const objection = whatIsWrongWith(file)
      if (objection) sayBriefly(objection)
      else void read(file)
    }
  }

  async function read(file: File) {
    const item = { file, preview: '' }
    photos.value = [...photos.value, item]
    try {
      const smaller = await inOrder(() => compressImage(file))
      if (smaller.size > LARGEST_PHOTO) throw codedError('TOO_LARGE')
      const { dataUrl: preview } = await toPickedPhoto(smaller)
      photos.value = photos.value.map(photo => (photo === item ? { file: smaller, preview } : photo))
    } catch (error) {
      if (!photos.value.includes(item)) return
      remove(item)
      sayBriefly(hasCode(error, 'TOO_LARGE') ? 'error.imageTooLarge' : 'error.imageRead')
    }
  }

  const remove = (item: RequestPhotoItem) => {
    photos.value = photos.value.filter(photo => photo !== item)
  }

  const isPreparing = computed(() => isPicking.value || photos.value.some(({ preview }) => !preview))
  return { photos, isPicking, isPreparing, add, remove }
}

export type RequestPhotosState = ReturnType<typeof useRequestPhotos>

function whatIsWrongWith({ type, size }: File) {
  if (!type.startsWith('image/')) return 'error.notImage'
  if (!REQUEST_IMAGE_TYPES.includes(type)) return 'error.imageFormat'
  return size ? null : 'error.imageRead'
}

function nameFile(photo: Blob, index: number) {
  const subtype = photo.type.split('/')[1]
  const extension = subtype === 'jpeg' ? 'jpg' : subtype
  return new File([photo], `request-photo-${Date.now()}-${index}.${extension}`, { type: photo.type })
}

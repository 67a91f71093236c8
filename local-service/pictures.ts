import { randomUUID } from 'node:crypto'
import { Refusal } from './refusal'
import type { UploadedFile } from './routes'
import type { State } from './state'

const pictureTypes = ['image/jpeg', 'image/png', 'image/webp', 'image/gif']

/** Refuses anything that no browser shows as a picture. */
export function checkPictures(files: UploadedFile[]) {
  if (files.every(file => pictureTypes.includes(file.type))) return
  throw new Refusal(415, 'FILE_TYPE_REFUSED', 'Подходят только фотографии JPEG, PNG, WebP и GIF')
}

/** Keeps a picture and gives the path that serves it. */
export function keepPicture(state: State, { type, bytes }: Pick<UploadedFile, 'type' | 'bytes'>): string {
  const id = randomUUID()
  state.uploads.set(id, { id, type, bytes })
  return `/media/${id}`
}

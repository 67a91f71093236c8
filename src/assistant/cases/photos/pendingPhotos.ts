import { change, read } from '@/server/device/deviceDatabase'
import { storeFileOrBytes, toBlob, type StoredFile } from '@/server/device/storedFile'
import { createCaseIdempotencyKey } from '../caseContracts'

/** A photo that the service hasn't confirmed yet. It outlives the page, and goes when its owner signs out. */
export interface PendingPhoto {
  readonly id: string
  readonly caseId: string
  readonly file: Blob
  /** By it the service knows a photo that is sent once more, against the same version of the case. */
  readonly key: string
  /** Null before it is sent at all. */
  readonly version: number | null
  readonly chosenAt: number
}

/** The photo with a new key, for its first attempt or when the case has a newer version: that is another request. */
export const asUnsentPhoto = (photo: Omit<PendingPhoto, 'key' | 'version'>): PendingPhoto => ({
  ...photo,
  key: createCaseIdempotencyKey(),
  version: null,
})

const placeOf = ({ caseId, id }: { caseId: string; id: string }) => `case_photo:${caseId}:${id}`
const placesOf = (caseId: string) =>
  IDBKeyRange.bound(placeOf({ caseId, id: '' }), placeOf({ caseId, id: '\uffff' }))

export const keepPhoto = (photo: PendingPhoto, ownerUserId: string | null) =>
  storeFileOrBytes(photo.file, file =>
    change(['meta'], transaction =>
      transaction.objectStore('meta').put({ key: placeOf(photo), value: { ...photo, file }, ownerUserId }),
    ),
  )

export const forgetPhoto = (photo: PendingPhoto) =>
  change(['meta'], transaction => transaction.objectStore('meta').delete(placeOf(photo)))

/** In the order in which they were chosen. */
export async function pendingPhotosOf(caseId: string): Promise<PendingPhoto[]> {
  const records = await read(['meta'], transaction =>
    transaction.objectStore('meta').getAll(placesOf(caseId)),
  )
  return records
    .map(({ value }) => value as Omit<PendingPhoto, 'file'> & { file: StoredFile })
    .map(photo => ({ ...photo, file: toBlob(photo.file) }))
    .sort((one, other) => one.chosenAt - other.chosenAt)
}

/** Nobody will send what belongs to a case that is gone. */
export const forgetPhotosOf = (caseId: string) =>
  change(['meta'], transaction => transaction.objectStore('meta').delete(placesOf(caseId)))

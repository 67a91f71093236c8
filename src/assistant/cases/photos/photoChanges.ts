import type { AxiosProgressEvent } from 'axios'
import { codedError } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { refusalCode } from '@/server/api/requestErrors'
import { parseAssistanceCasePhoto, parseAssistanceCasePhotoList, parseCaseVersion } from '../caseContracts'
import type { PendingPhoto } from './pendingPhotos'

export interface PhotoUpload {
  kind: 'upload'
  photo: PendingPhoto & { version: number }
}
export interface PhotoDeletion {
  kind: 'delete'
  caseId: string
  id: string
  version: number
}

/* Both tell the version that the case has now. A reply that makes no sense leaves open what has become of the change. */

export async function uploadPhoto(
  { photo: { caseId, file, version, key } }: PhotoUpload,
  { signal }: Run,
  tell: (percent: number) => void,
): Promise<number> {
  const onUploadProgress = ({ loaded, total }: AxiosProgressEvent) =>
    total && tell(Math.floor((100 * loaded) / total))
  const options = { signal, onUploadProgress }
  const reply = accepted(await apiService.uploadAssistanceCasePhoto(caseId, file, version, key, options))
  parseAssistanceCasePhoto(reply.data)
  return confirmed(reply, version, typeof reply.created === 'boolean')
}

export async function deletePhoto(
  { caseId, id, version }: PhotoDeletion,
  run: Run,
  isRepeated: boolean,
): Promise<number> {
  try {
    const reply = accepted(await apiService.deleteAssistanceCasePhoto(caseId, id, version, run))
    return confirmed(reply, version, reply.deleted === true)
  } catch (failure) {
    const code = refusalCode(failure)
    const mayBeGone = code === 'CASE_PHOTO_NOT_FOUND' || (isRepeated && code === 'CASE_VERSION_CONFLICT')
    if (!mayBeGone) throw failure
    const left = parseAssistanceCasePhotoList(await apiService.getAssistanceCasePhotos(caseId, run))
    if (left.items.some(photo => photo.id === id)) throw failure
    return left.version
  }
}

function confirmed(reply: unknown, before: number, isDone: boolean) {
  const version = parseCaseVersion(reply)
  if (isDone && version > before) return version
  throw codedError('CASE_PHOTO_CHANGE_UNCONFIRMED')
}

import { expect, it, vi } from 'vitest'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { asUnsentPhoto } from './pendingPhotos'
import { deletePhoto, uploadPhoto } from './photoChanges'

const caseId = '1b4e28ba-2fa1-41d2-883f-0016d3cca427'
const id = '6fa459ea-ee8a-4ca4-894e-db77e160355e'
const photo = {
  id,
  mime_type: 'image/jpeg',
  size: 9,
  width: 2,
  height: 2,
  created_at: '2026-12-24T18:00:00Z',
}
const { start } = useLatest()

it.each([
  ['is gone already', 'CASE_PHOTO_NOT_FOUND', false, [], true],
  ['was deleted by the lost attempt', 'CASE_VERSION_CONFLICT', true, [], true],
  ['is still there', 'CASE_PHOTO_NOT_FOUND', false, [photo], false],
  ['belongs to a newer version', 'CASE_VERSION_CONFLICT', false, [], false],
])('a photo that %s counts as deleted or not', async (_, code, isRepeated, data, isGone) => {
  const refusal = createHttpError(409, { success: false, code })
  vi.spyOn(apiService, 'deleteAssistanceCasePhoto').mockRejectedValue(refusal)
  const left = { success: true, case_version: 6, limit: 6, data }
  vi.spyOn(apiService, 'getAssistanceCasePhotos').mockResolvedValue(left)
  const deletion = deletePhoto({ kind: 'delete', caseId, id, version: 5 }, start(), isRepeated)
  if (isGone) await expect(deletion).resolves.toBe(6)
  else await expect(deletion).rejects.toBe(refusal)
})

it.each([
  ['the same version', { case_version: 5 }],
  ['no photo', { data: {} }],
  ['no outcome', { created: undefined }],
])('an upload answered with %s may have been kept or not', async (_, wrong) => {
  const reply = { success: true, case_version: 6, created: true, data: photo }
  vi.spyOn(apiService, 'uploadAssistanceCasePhoto').mockResolvedValue({ ...reply, ...wrong })
  const kept = { ...asUnsentPhoto({ id, caseId, file: new Blob(['photo']), chosenAt: 0 }), version: 5 }
  await expect(uploadPhoto({ kind: 'upload', photo: kept }, start(), () => {})).rejects.toThrow()
})

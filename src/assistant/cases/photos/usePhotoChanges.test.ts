import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope, ref, shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import { compressImage } from '@/server/compressImage'
import type { AssistanceCase } from '../caseContracts'
import { asUnsentPhoto, type PendingPhoto } from './pendingPhotos'
import { usePhotoChanges } from './usePhotoChanges'
import type { PhotoList } from './usePhotoList'

vi.mock('@/server/compressImage', () => ({ compressImage: vi.fn() }))

/** Somebody has just chosen a photo, which the phone is still making smaller. */
async function choosePhoto() {
  const smaller = new Blob(['smaller'])
  let finish = () => {}
  vi.mocked(compressImage).mockReturnValueOnce(new Promise(resolve => (finish = () => resolve(smaller))))
  const upload = vi.spyOn(apiService, 'uploadAssistanceCasePhoto').mockRejectedValue(new Error('lost'))
  const photo = asUnsentPhoto({ id: 'photo', caseId: 'case', file: new Blob(['as chosen']), chosenAt: 0 })
  const waiting = shallowRef<readonly PendingPhoto[]>([])
  const pending = {
    waiting,
    keep: vi.fn(async () => true),
    renewed: async (photo: PendingPhoto) => photo,
    drop: async () => ((waiting.value = []), true),
  }
  const list = { state: ref('ready'), isOutdated: ref(false), photos: ref([]) } as unknown as PhotoList
  const shown = shallowRef({ id: 'case', version: 5 } as AssistanceCase)
  const scope = effectScope()
  const changes = scope.run(() => usePhotoChanges(shown, list, pending))!
  waiting.value = [photo]
  await flushPromises()
  return { photo, smaller, finish, upload, pending, changes, leave: () => scope.stop() }
}

it('a photo is made smaller once, and repeated as it was sent', async () => {
  const { photo, smaller, finish, upload, changes } = await choosePhoto()
  finish()
  await flushPromises()
  changes.recover()
  await flushPromises()
  expect(upload).toHaveBeenCalledTimes(2)
  for (const [, file, version, key] of upload.mock.calls) {
    expect(file).toBe(smaller)
    expect([version, key]).toEqual([5, photo.key])
  }
})

it.each(['left', 'given up'])('a photo that is %s before it is small enough is not sent', async how => {
  const { photo, finish, upload, pending, changes, leave } = await choosePhoto()
  if (how === 'left') leave()
  else changes.discard(photo)
  finish()
  await flushPromises()
  expect(upload).not.toHaveBeenCalled()
  // The device goes on keeping what was chosen, or nothing.
  expect(pending.keep).not.toHaveBeenCalled()
})

import { AxiosError, type AxiosResponse } from 'axios'
import { expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import type { MessageKey } from '../messages'
import type { AssistantDialogState } from '../presentation/useAssistantDialog'
import { useQuestionPhoto } from './useQuestionPhoto'

const chosen = new File(['…'], 'motor.jpg')
const smaller = new File(['.'], 'photo.webp')
vi.mock('@/phone/chooseFiles', () => ({ chooseFiles: async () => [chosen] }))
vi.mock('@/server/compressImage', () => ({ compressImage: async () => smaller }))

const turnError = shallowRef<MessageKey | null>(null)
const dialog = { turnError, whileAway: work => work() } as AssistantDialogState
const refused = (status: number) => new AxiosError('', '', undefined, undefined, { status } as AxiosResponse)

it.each([
  ['without an answer', new AxiosError('Network Error', 'ERR_NETWORK'), 'turnImageOffline'],
  ['that is too large', refused(413), 'turnImageTooLarge'],
  ['among too many', refused(429), 'turnImageBusy'],
  ['while the service is busy', refused(503), 'turnImageBusy'],
  ['of an unknown kind', refused(415), 'turnImageFailed'],
])('says why a photo %s is not attached, and lets go of the one before', async (_, failure, reason) => {
  const photo = useQuestionPhoto(dialog)
  const sent = vi.spyOn(apiService, 'stageAssistantImage')
  sent.mockResolvedValueOnce({ assistant: { image: { imageId: 'first' } } })
  await photo.choose()
  expect(photo.staged.value).toEqual({ imageId: 'first', name: 'motor.jpg' })
  expect(sent.mock.lastCall![0]).toBe(smaller)

  sent.mockRejectedValueOnce(failure)
  await photo.choose()
  expect(turnError.value).toBe(`profile.assistant.${reason}`)
  expect(photo.take()).toBeUndefined()
})

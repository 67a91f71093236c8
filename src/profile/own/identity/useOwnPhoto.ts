import { computed, shallowRef } from 'vue'
import { useOwnSettings } from '@/accounts/ownSettings'
import { rethrowUnlessSaved } from '@/accounts/rethrowUnlessSaved'
import { codedError, hasCode } from '@/lib/codedError'
import { chooseFiles } from '@/phone/chooseFiles'
import { apiService } from '@/server/api/apiService'
import { accepted, mergedFields } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { isChangeSaved } from '@/server/auth/profileReply'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { logger } from '@/server/logger'
import { apiErrorMessage } from '@/shell/errorTexts/apiErrorMessage'
import { uploadFailureText } from '@/shell/errorTexts/failureText'
import { resolveAvatarUrl } from '@/shell/mediaUrls'
import { useToast } from '@/shell/toasts/useToast'
import ownTexts from '../ownTexts'
import { photoTexts as t } from './identityTexts'

const MB = 1024 * 1024
/** As sent: even with both sides of a licence in one photo its smallest print can still be read. */
const LONGEST_SIDE = 2048

const photos = {
  avatar: {
    field: 'avatar_url',
    largest: 5 * MB,
    send: async (file: Blob) => accepted(await apiService.uploadAvatar(file)).avatar_url,
  },
  car: {
    field: 'car_photo_url',
    largest: 5 * MB,
    async send(file: Blob) {
      const form = new FormData()
      form.append('carPhoto', file)
      return accepted(await apiService.uploadCarPhoto(form)).car_photo_url
    },
  },
  licence: {
    field: 'license_photo_url',
    // Small print needs large photos.
    largest: Infinity,
    async send(file: Blob) {
      const { url: address } = mergedFields(await apiService.uploadImage(file))
      if (typeof address === 'string') accepted(await apiService.uploadLicence(address))
      return address
    },
  },
} as const

/**
 * A photo of the person, their car or their driving licence. A new one shows at once and is sent by itself, also when
 * its screen is left; when that fails, the saved one comes back.
 */
export function useOwnPhoto(kind: keyof typeof photos) {
  const { field, largest, send } = photos[kind]
  const isDocument = kind === 'licence'
  const auth = useAuthStore()
  const settings = useOwnSettings()
  const user = useKnownUser()
  const toast = useToast()
  /** What shows until the service has answered; null for none. */
  const waiting = shallowRef<{ picture: string | null }>()
  const saved = computed(() => resolveAvatarUrl(user.value?.[field]))

  async function choose() {
    const [file] = await chooseFiles({ accept: 'image/*' })
    if (!file) return
    if (!file.type.startsWith('image/')) return toast.error(t('notImage'), t('notImageTitle'))
    const preview = URL.createObjectURL(file)
    await change(preview, 'saved', async isMine => {
      // Most people come to their profile for something else.
      const { compressImage, mayBeSent } = await import('@/server/compressImage')
      const photo = await compressImage(file, { maxDim: LONGEST_SIDE })
      if (!isMine()) return
      if (photo.size > largest) throw codedError('TOO_LARGE')
      if (!(await mayBeSent(photo))) throw codedError('UNREADABLE')
      const address = await send(photo)
      if (typeof address !== 'string') throw new Error('The service names no address of the photo')
      if (isMine()) await auth.keepProfile({ [field]: address })
    })
    URL.revokeObjectURL(preview)
  }

  const remove = () =>
    change(null, 'removed', async () => {
      const nothing = { [field]: null }
      const reply = await settings.submit(nothing)
      if (!isChangeSaved(reply, nothing)) throw new Error('The service has kept the photo')
    })

  async function change(
    picture: string | null,
    outcome: 'saved' | 'removed',
    save: (isMine: () => boolean) => Promise<void>,
  ) {
    if (waiting.value) return
    const { id, [field]: before } = user.value ?? {}
    /** Somebody else may have signed in since. */
    const isMine = () => user.value?.id === id
    waiting.value = { picture }
    try {
      await save(isMine).catch(failure =>
        rethrowUnlessSaved(failure, now => isMine() && now[field] !== before),
      )
      if (isMine()) toast.success(t(`${kind}.${outcome}`), isDocument ? t('licence.sent') : ownTexts('done'))
    } catch (failure) {
      logger.warn('A photo could not be changed:', failure)
      const text = t(`${kind}.${outcome}Not`)
      if (!isMine()) return
      if (hasCode(failure, 'TOO_LARGE')) toast.error(t('tooLarge'), t('tooLargeTitle'))
      else if (hasCode(failure, 'UNREADABLE')) toast.error(t('unreadable'), t('notImageTitle'))
      else if (isDocument) toast.error(apiErrorMessage(failure, text), t('licence.notSent'))
      else toast.error(uploadFailureText(failure, text), ownTexts('error'))
    } finally {
      waiting.value = undefined
    }
  }

  return {
    /** What to show, or null. */
    picture: computed(() => (waiting.value ? waiting.value.picture : saved.value)),
    isChanging: computed(() => Boolean(waiting.value)),
    choose,
    remove,
  }
}

import { ref, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { hasCode } from '@/lib/codedError'
import { interfaceLocale } from '@/lib/texts'
import { useLatest } from '@/lib/useLatest'
import { reverseGeocode } from '@/location/geocoding/geocodingService'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, isNetworkError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { accepted, refusalCode } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import {
  CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID,
  parseCreateHelpRequestSuccess,
} from '../createHelpRequestContract'
import t from './createTexts'
import type { RequestSettings } from './requestSettings'
import { SHORTEST_DESCRIPTION, type RequestForm } from './requestSteps'
import type { FormMessage } from './useFormMessage'
import type { RequestPhotoItem } from './useRequestPhotos'
import type { RequestLocation } from './useRequestPlace'

const LONGEST_ADDRESS = 255

/** Sends the request once. Where nobody can say whether it arrived, the person looks first and then decides. */
export function useRequestPublishing({
  form,
  settings,
  message,
  photos: { photos },
  place: { place },
}: {
  form: RequestForm
  settings: Ref<RequestSettings | null>
  message: FormMessage
  photos: { photos: Ref<RequestPhotoItem[]> }
  place: { place: Ref<RequestLocation | null> }
}) {
  const router = useRouter()
  const toast = useToast()
  const isPublishing = ref(false)
  /** The service wants a confirmed phone number first. */
  const needsPhone = ref(false)
  const publishing = useLatest()

  async function publish() {
    if (isPublishing.value || !place.value) return
    message.clear()
    if (settings.value?.requestsPaused) return message.say('error.paused')
    if (form.description.trim().length < SHORTEST_DESCRIPTION) return message.say('error.descriptionShort')

    const run = publishing.start()
    isPublishing.value = true
    // The form may change from here on.
    const { lat, lon, accuracy, source, confidence, address } = place.value
    const request = {
      problem_type: form.problemType,
      description: form.description,
      amount: form.amount!,
      latitude: lat,
      longitude: lon,
      location_accuracy: accuracy,
      location_method: source,
      location_confidence: confidence,
    }
    const pictures = photos.value
    try {
      const whole = { ...request, address: address ?? (await findName(lat, lon)) }
      if (!run.current) return
      const reply = await apiService.createHelpRequest(whole, { signal: run.signal })
      const { requestId } = parseCreateHelpRequestSuccess(reply)
      const hasPhotos = !pictures.length || (await upload(requestId, pictures, run.signal))
      if (!run.current) return
      if (hasPhotos) toast.success(t('success.body'), t('success.title'))
      else toast.error(t('upload.partialBody'), t('upload.partialTitle'))
      // The request is out, even if a bad line keeps the next screen away.
      await router.push('/map').catch(() => {
        // Nobody shall send it again, or fear to lose it.
        Object.assign(form, { description: '', amount: null })
      })
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      if (statusOf(error) === 403 && refusalCode(error) === 'PHONE_NOT_VERIFIED') needsPhone.value = true
      else explain(error, message)
    } finally {
      isPublishing.value = false
    }
  }

  return { isPublishing, needsPhone, publish }
}

async function findName(lat: number, lon: number) {
  const place = await reverseGeocode(lat, lon, interfaceLocale.value)
  const coordinates = { latitude: lat.toFixed(6), longitude: lon.toFixed(6) }
  return place?.fullName.trim().slice(0, LONGEST_ADDRESS) || t('location.coordinatesAddress', coordinates)
}

/** The request stays published without its photos. */
async function upload(requestId: string, photos: RequestPhotoItem[], signal: AbortSignal) {
  try {
    accepted(await apiService.uploadRequestImages(requestId, photos, { signal }))
    return true
  } catch (error) {
    logger.warn('The photos of a new request could not be uploaded', error)
    return false
  }
}

const BY_CODE = {
  NEW_REQUESTS_PAUSED: 'error.paused',
  PROBLEM_TYPE_DISABLED: 'error.problemDisabled',
  AMOUNT_OUT_OF_RANGE: 'error.amountOutOfRange',
  DAILY_REQUEST_LIMIT: 'error.dailyLimit',
} as const
const BY_STATUS = {
  401: 'error.signInRequired',
  409: 'error.activeRequest',
  429: 'error.dailyLimit',
} as const

function explain(error: unknown, { say }: FormMessage) {
  if (hasCode(error, CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID)) return say('error.invalidResponse')
  const status = statusOf(error)
  const known =
    BY_CODE[refusalCode(error) as keyof typeof BY_CODE] ?? BY_STATUS[status as keyof typeof BY_STATUS]
  if (known) say(known)
  else if (status >= 500) say('error.server')
  else if (status >= 400) {
    // Nobody knows better than the service why it has refused.
    const key = status === 400 ? 'error.invalidRequest' : 'error.generic'
    say(key, userFacingError(error, t(key)))
  } else say(isNetworkError(error) ? 'error.network' : 'error.generic')
}

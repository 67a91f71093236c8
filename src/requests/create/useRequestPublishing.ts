import { ref, watch, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { hasCode } from '@/lib/codedError'
import { distanceMeters } from '@/lib/distanceMeters'
import { ignoreDoublePress } from '@/lib/ignoreDoublePress'
import { useLatest, type Run } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { locationFreshnessRejection } from '@/location/locationUsagePolicy'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { isNetworkError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { uploadFailureText } from '@/shell/errorTexts/failureText'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useSending } from '@/shell/loading/useSending'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import {
  CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID,
  parseCreateHelpRequestSuccess,
} from '../createHelpRequestContract'
import { endKeptDrive } from '../endKeptDrive'
import { findAddress, whyRefused } from '../publishing'
import t from './createTexts'
import type { RequestConfig } from './requestConfig'
import { SHORTEST_DESCRIPTION, type RequestForm } from './requestSteps'
import { TO_LOCATE_MS } from './useDevicePlace'
import type { FormMessageState } from './useFormMessage'
import type { RequestPhotoItem } from './useRequestPhotos'
import type { RequestLocation, RequestPlace } from './useRequestPlace'

/** A phone that was found just now can't be far from there: a moment is enough. */
const TO_LOCATE_AGAIN_MS = 3000
const JUST_NOW_MS = 30_000
/** From there on it is another place than the one that people have read. */
const LEAP_METERS = 5000

/** Sends the request once. Where nobody can say whether it arrived, the person looks first and then decides. */
export function useRequestPublishing({
  form,
  forget,
  step,
  settings,
  message,
  photos: { photos },
  place: { place, isVague, kilometresAway, locate },
}: {
  form: RequestForm
  forget: () => void
  step: Ref<number>
  settings: Ref<RequestConfig | null>
  message: FormMessageState
  photos: { photos: Ref<RequestPhotoItem[]> }
  place: Pick<RequestPlace, 'place' | 'isVague' | 'kilometresAway' | 'locate'>
}) {
  const router = useRouter()
  const toast = useToast()
  /** The service wants a confirmed phone number first. */
  const needsPhone = ref(false)
  /** What takes longer than a moment. */
  const waitsFor = ref<'location.detecting' | 'upload.sending' | 'success.body'>()
  const { isSending: isPublishing, send: publish, end } = useSending(order, () => t('error.generic'), explain)
  watch(isPublishing, () => (waitsFor.value = undefined), { flush: 'sync' })
  // Whoever goes to give the address meanwhile reads it before they call for help, and waits for no device.
  watch(step, () => waitsFor.value === 'location.detecting' && end())

  /** What the phone knows of its place by now, if it tells that in time. */
  async function locateAgain(run: Run, read: RequestLocation) {
    const isKnown = !isVague.value && !locationFreshnessRejection(read, { maxAgeMs: JUST_NOW_MS })
    waitsFor.value = isKnown ? undefined : 'location.detecting'
    await withDeadline(isKnown ? TO_LOCATE_AGAIN_MS : TO_LOCATE_MS, locate).catch(() => {})
    if (run.current) waitsFor.value = undefined
  }

  async function order(run: Run) {
    const read = place.value
    if (!read) return
    message.clear()
    if (settings.value?.requestsPaused) return message.say('error.paused')
    if (form.description.trim().length < SHORTEST_DESCRIPTION) return message.say('error.descriptionShort')

    const askedAt = step.value
    // What was given by hand holds wherever the phone is.
    if (!read.address) await locateAgain(run, read)
    if (!run.current || !place.value) return
    const { lat, lon, accuracy, source, confidence } = place.value
    // Where satellites are jammed, phones say now and then that they are at an airport: only the person can tell.
    // A rough place may just have become exact.
    if (distanceMeters(read, place.value) > LEAP_METERS + read.accuracy) {
      ignoreDoublePress(performance.now())
      return message.say('error.placeChanged')
    }
    // Helpers read it, too: at a house that is only near, they would look for somebody who stands kilometres away.
    const isNear = isVague.value && !place.value.address
    const found = place.value.address ?? (await findAddress(lat, lon))
    const address = isNear ? t('location.near', { address: found }).slice(0, 255) : found
    // Whoever has gone back meanwhile corrects something first.
    if (!run.current || step.value !== askedAt) return
    const pictures = photos.value
    const request = {
      problem_type: form.problemType,
      description: form.description,
      amount: form.amount!,
      latitude: lat,
      longitude: lon,
      location_accuracy: accuracy,
      location_method: source,
      location_confidence: confidence,
      address,
    }
    // Whoever has asked for somebody elsewhere may be on the way to them.
    if (!kilometresAway.value) endKeptDrive()
    const { requestId } = parseCreateHelpRequestSuccess(await apiService.createHelpRequest(request, run))
    forget()
    // Over a weak line they take minutes, and people shall know that their call for help is out.
    if (pictures.length) waitsFor.value = 'upload.sending'
    const objection = pictures.length ? await upload(requestId, pictures) : null
    if (objection) toast.error(objection, t('upload.partialTitle'))
    if (!run.current) return
    // The map takes its time there, too, and nobody shall think meanwhile that the request is still to be sent.
    if (pictures.length) waitsFor.value = 'success.body'
    if (!objection) toast.success(t('success.body'), t('success.title'))
    // In place of the form: whoever goes back shall not wonder whether to fill it in again.
    await router.replace('/map').catch(() => {
      // A bad line keeps the map away, but the request is out: nobody shall send it again, or fear to lose it.
      Object.assign(form, { description: '', amount: null })
      photos.value = []
    })
  }

  function explain(failure: unknown, fallback: string) {
    const reason = whyRefused(failure)
    const status = statusOf(failure)
    if (reason === 'phoneNotVerified') needsPhone.value = true
    else if (reason) message.say(`error.${reason}`)
    else if (hasCode(failure, CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID))
      message.say('error.invalidResponse')
    else if (status === 401) message.say('error.signInRequired')
    else if (status >= 500) message.say('error.server')
    // Nobody knows better than the service why it has refused.
    else if (status === 400)
      message.say('error.invalidRequest', userFacingError(failure, t('error.invalidRequest')))
    else if (status > 400) message.say('error.generic', userFacingError(failure, fallback))
    else message.say(isNetworkError(failure) ? 'error.network' : 'error.generic')
  }

  return { isPublishing, waitsFor, needsPhone, publish }
}

/** Each ends with the page. */
const uploads = new Set<Run>()
protectDraft(() => uploads.size > 0)

/**
 * The request stays published without its photos; then it tells what to say of them. They also arrive when their sender
 * leaves the form meanwhile, perhaps for the first helper who has answered.
 */
async function upload(requestId: string, photos: RequestPhotoItem[]) {
  const { start, end } = useLatest()
  const run = start()
  uploads.add(run)
  try {
    accepted(await apiService.uploadRequestImages(requestId, photos, run))
    return null
  } catch (error) {
    // Somebody else has signed in.
    if (!run.current) return null
    logger.warn('The photos of a new request could not be uploaded', error)
    return uploadFailureText(error, t('upload.partialBody'))
  } finally {
    uploads.delete(run)
    end()
  }
}

import { ref, shallowRef, watch, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { codedError } from '@/lib/codedError'
import { interfaceLocale } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { reverseGeocode } from '@/location/geocoding/geocodingService'
import { isPlace } from '@/location/locationFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { refusalCode } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import { parseCreateHelpRequestSuccess } from '../createHelpRequestContract'
import { fetchRequestConfig } from '../requestConfig'
import { getProblemTypeName } from '../requestWords'
import { readQuickSettings, type QuickSettings } from './quickProblems'
import t from './sosTexts'

/** Long enough for somebody who is asked for the permission first. */
const POSITION_MS = 60_000

/** Asks for help with one press, as long as the dialog is open. */
export function useQuickRequest(isOpen: Ref<boolean>) {
  const router = useRouter()
  const toast = useToast()
  const settings = shallowRef<QuickSettings | null>(null)
  const hasFailed = ref(false)
  /** The type of trouble that a request is being made for. */
  const creating = ref<string | null>(null)
  const mistake = ref('')
  const reading = useLatest()
  const creation = useLatest()

  async function loadSettings() {
    const run = reading.start()
    settings.value = null
    hasFailed.value = false
    mistake.value = ''
    try {
      const { data } = await fetchRequestConfig(run.signal)
      if (run.current) settings.value = readQuickSettings(data)
    } catch (error) {
      if (!run.current) return
      hasFailed.value = true
      logger.warn('Quick SOS request config unavailable', error)
    }
  }

  async function create(type: string) {
    const amount = settings.value?.rewards[type]
    if (creating.value || !amount) return
    const run = creation.start()
    run.signal.addEventListener('abort', () => (creating.value = null))
    creating.value = type
    mistake.value = ''
    try {
      const place = await findPlace()
      if (!run.current) return
      const description = `${getProblemTypeName(type)}. ${t('createdVia')}`
      const request = { problem_type: type, description, amount, ...place }
      const reply = await apiService.createHelpRequest(request, { signal: run.signal })
      const { requestId } = parseCreateHelpRequestSuccess(reply)
      if (!run.current) return
      isOpen.value = false
      toast.success(t('created'))
      void router.push({ path: '/my-requests', query: { request: requestId } })
    } catch (error) {
      if (!run.current) return
      creation.end()
      if (isCancellationError(error)) return
      mistake.value = mistakeText(error)
    }
  }

  watch(
    isOpen,
    open => {
      if (open) return void loadSettings()
      reading.end()
      creation.end()
    },
    { immediate: true },
  )
  return { settings, hasFailed, creating, mistake, loadSettings, create }
}

/** Where the car stands, as the request names it. */
async function findPlace() {
  const fix = await withDeadline(POSITION_MS, () => smartGeolocation.getLocation(), noPosition)
  const confidence = Number(fix?.confidence)
  if (!fix || !isPlace(fix.lat, fix.lon) || !(confidence > 20)) throw noPosition()
  const { lat, lon, accuracy, source } = fix

  const place = await reverseGeocode(lat, lon, interfaceLocale.value)
  const name = (place?.name || place?.fullName || '').trim()
  const coordinates = `${t('coordinates')}: ${lat.toFixed(6)}, ${lon.toFixed(6)}`
  return {
    latitude: lat,
    longitude: lon,
    address: name.length < 5 ? coordinates : name.slice(0, 255),
    location_accuracy: Math.max(Number(accuracy), 0) || 0,
    location_method: source || 'smart_geolocation',
    location_confidence: confidence,
  }
}

const noPosition = () => codedError('NO_POSITION')

const TEXTS_BY_CODE = {
  NO_POSITION: 'locationError',
  NEW_REQUESTS_PAUSED: 'paused',
  PHONE_NOT_VERIFIED: 'phoneNotVerified',
  PROBLEM_TYPE_DISABLED: 'problemDisabled',
  AMOUNT_OUT_OF_RANGE: 'amountOutOfRange',
  DAILY_REQUEST_LIMIT: 'dailyLimit',
} as const
const TEXTS_BY_STATUS = { 403: 'phoneNotVerified', 409: 'activeRequest', 429: 'dailyLimit' } as const

function mistakeText(error: unknown): string {
  const reason = refusalCode(error) || String(asRecord(error).code).toUpperCase()
  if (reason in TEXTS_BY_CODE) return t(TEXTS_BY_CODE[reason as keyof typeof TEXTS_BY_CODE])

  const status = statusOf(error)
  const meaning = t(TEXTS_BY_STATUS[status as keyof typeof TEXTS_BY_STATUS] ?? 'createError')
  // Any other refusal explains itself. Without one the request may exist, and that is what people must look at.
  return status >= 400 && status < 500 ? userFacingError(error, meaning) : meaning
}

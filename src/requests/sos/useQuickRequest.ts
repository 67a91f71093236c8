import { computed, effectScope, shallowRef, watch, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { codedError, hasCode } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { isValidLatLon } from '@/location/locationFix'
import { isVagueLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { parseCreateHelpRequestSuccess } from '../createHelpRequestContract'
import { endKeptDrive } from '../endKeptDrive'
import { findAddress, whyRefused } from '../publishing'
import { getProblemTypeName } from '../requestWords'
import { useOwnRequest } from '../waiting/useOwnRequest'
import { readQuickSettings } from './quickProblems'
import t from './sosTexts'

/** Long enough for somebody who is asked for the permission first. */
const POSITION_MS = 60_000

/** The detailed request asks for the place and the amount, and has the phone number confirmed. */
const SETTLED_THERE = ['locationError', 'amountOutOfRange', 'phoneNotVerified'] as const
/** There may be a request already. */
const ABOUT_MY_REQUESTS = ['activeRequest', 'createError'] as const

/** Asks for help with one press, as long as the dialog is open. */
export function useQuickRequest(isOpen: Ref<boolean>) {
  const router = useRouter()
  const toast = useToast()
  const {
    content: settings,
    state,
    errorTitle,
    load,
  } = useLoad(
    async run => readQuickSettings(await apiService.getRequestConfig(run)),
    () => t('configError'),
  )
  const followed = shallowRef<ReturnType<typeof useOwnRequest>>()
  /** Whoever waits for help already learns it before a second driver sets out for nothing. */
  const own = computed(() => followed.value?.value)
  const {
    /** The type of trouble that a request is being made for. */
    onItsWay: creating,
    error: mistake,
    send: create,
    end,
  } = useSending(order, () => t('createError'), explain)

  const isOneOf = (keys: readonly Parameters<typeof t>[0][]) => keys.some(key => mistake.value === t(key))
  const needsDetails = computed(() => isOneOf(SETTLED_THERE))
  const leadsToMyRequests = computed(() => isOneOf(ABOUT_MY_REQUESTS))

  function loadSettings() {
    settings.value = null
    mistake.value = ''
    return load()
  }

  async function order(run: Run, type: string) {
    const amount = settings.value?.rewards[type]
    if (!amount) return
    const place = await findPlace()
    if (!run.current) return
    const description = `${getProblemTypeName(type)}. ${t('createdVia')}`
    const request = { problem_type: type, description, amount, ...place }
    endKeptDrive()
    const { requestId } = parseCreateHelpRequestSuccess(await apiService.createHelpRequest(request, run))
    if (!run.current) return
    isOpen.value = false
    toast.success(t('created'))
    void router.push({ path: '/my-requests', query: { request: requestId } })
  }

  watch(
    isOpen,
    (open, _, onClose) => {
      if (!open) return end()
      const scope = effectScope()
      onClose(() => scope.stop())
      followed.value = scope.run(useOwnRequest)
      void loadSettings()
    },
    { immediate: true },
  )
  return {
    settings,
    state,
    errorTitle,
    creating,
    mistake,
    needsDetails,
    leadsToMyRequests,
    own,
    loadSettings,
    create,
  }
}

/** Where the car stands, as the request names it. */
async function findPlace() {
  const locate = () => smartGeolocation.getLocation({ patient: true })
  const fix = await withDeadline(POSITION_MS, locate, noPosition)
  const confidence = Number(fix?.confidence)
  if (!fix || !isValidLatLon(fix.lat, fix.lon) || !(confidence > 20)) throw noPosition()
  // Helpers would be sent to a wrong place, and nobody would know: the detailed request asks for the address.
  if (isVagueLocation(fix)) throw noPosition()
  const { lat, lon, accuracy, source } = fix
  return {
    latitude: lat,
    longitude: lon,
    address: await findAddress(lat, lon, 'name'),
    location_accuracy: Math.max(Number(accuracy), 0) || 0,
    location_method: source || 'smart_geolocation',
    location_confidence: confidence,
  }
}

const noPosition = () => codedError('NO_POSITION')

function explain(failure: unknown, fallback: string): string {
  if (hasCode(failure, 'NO_POSITION')) return t('locationError')
  const reason = whyRefused(failure)
  if (reason) return t(reason)
  const status = statusOf(failure)
  // Any other refusal explains itself. Without one the request may exist, and that is what people must look at.
  if (status < 400 || status >= 500) return fallback
  return userFacingError(failure, status === 403 ? t('phoneNotVerified') : fallback)
}

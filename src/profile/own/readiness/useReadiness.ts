import { computed, ref, watch } from 'vue'
import { useOwnSettings } from '@/accounts/ownSettings'
import { isNativeShell } from '@/lib/nativeShell'
import { backgroundLocation } from '@/location/backgroundLocation'
import { locationAccess } from '@/location/locationAccess'
import { plugins } from '@/phone/nativePlugins'
import { useAuthStore } from '@/server/auth/authStore'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useToast } from '@/shell/toasts/useToast'
import { refreshBackgroundLocationPermission } from './backgroundLocationPermission'
import { reportHelperActivationCompleted } from './helperActivation'
import { transitionHelperAvailability, type AvailabilityOutcome } from './helperAvailability'
import t from './readinessTexts'

const toast = useToast()
const SUPERSEDED = { success: false, superseded: true }
const NOTHING_TO_STOP = { success: true, superseded: true }
const READ_MS = 10_000

/** Also for whoever has left the screen meanwhile, and comes back. */
const isChanging = ref(false)

/** Whether somebody is ready to help. It holds only while their position reaches the service. */
export function useReadiness() {
  const auth = useAuthStore()
  const settings = useOwnSettings()
  const user = useKnownUser()
  const ownerId = useOwnerId()
  /** They want to be ready, but keep their position back. */
  const isHeldBack = ref(false)

  async function change(enabled: boolean) {
    if (isChanging.value) return
    isChanging.value = true
    const owner = ownerId.value
    const session = auth.captureAuthSession()
    /** A change goes on when its screen is left, but not for whoever signs in next. */
    const isOwner = () => ownerId.value === owner
    const outcome = await transitionHelperAvailability({
      enabled,
      startTracking: () => plugins.startBackgroundLocation({ userInitiated: true }),
      confirmTracking: async () => (isOwner() ? plugins.confirmLocationDeliveryDemand() : SUPERSEDED),
      // Whoever is on the way to somebody is still followed by them.
      stopTracking: async () =>
        isOwner() && !backgroundLocation.getActiveRequestId()
          ? plugins.stopBackgroundLocation()
          : NOTHING_TO_STOP,
      persistAvailability: async available =>
        isOwner() ? settings.submit({ is_available_to_help: available }) : SUPERSEDED,
    })
    isChanging.value = false
    isHeldBack.value = !outcome.success && outcome.stage === 'tracking' && locationAccess.value !== 'open'
    if (isOwner()) tell(outcome)
    void reportHelperActivationCompleted(outcome, session)
    void refreshBackgroundLocationPermission()
  }
  watch(locationAccess, access => access === 'open' && isHeldBack.value && change(true))

  const isReady = computed({
    get: () => user.value?.is_available_to_help === true,
    set: wanted => void change(wanted),
  })
  const needsPosition = computed(() => isReady.value || isHeldBack.value)
  return { isReady, isChanging, needsPosition }
}

/** It tells somebody that they are ready, and goes as soon as they aren't. */
let readyNotice: number | null = null

/** The end of a readiness is seen by its switch. */
function tell(outcome: AvailabilityOutcome) {
  toast.removeToast(readyNotice)
  if (outcome.success) {
    const message = t(isNativeShell() ? 'ready.enabledBody' : 'ready.enabledBodyWeb')
    const title = t('ready.enabledTitle')
    // Long as it is, it may go: the same stands below the switch.
    if (outcome.enabled) readyNotice = toast.addToast({ type: 'success', title, message, duration: READ_MS })
  } else if (outcome.stage === 'tracking') {
    toast.error(t('ready.locationRequiredBody'), t('ready.locationRequiredTitle'))
  } else if (outcome.stage === 'tracking-stop') {
    toast.error(t('ready.stopUnconfirmedBody'), t('ready.stopUnconfirmedTitle'))
  } else toast.error(t('ready.saveFailedBody'), t('ready.saveFailedTitle'))
}

import { computed, ref, watch } from 'vue'
import { useKnownUser } from '@/accounts/useKnownUser'
import { backgroundLocation } from '@/location/backgroundLocation'
import { transitionHelperAvailability } from '@/location/helperAvailability'
import { locationAccess } from '@/location/locationAccess'
import { plugins } from '@/phone/nativePlugins'
import { useAuthStore } from '@/server/auth/authStore'
import t from './readinessTexts'

/** Whether somebody is ready to help. It holds only while their position reaches the service. */
export function useReadiness() {
  const auth = useAuthStore()
  const user = useKnownUser()
  const isChanging = ref(false)
  const failure = ref('')
  /** They want to be ready, but keep their position back. */
  const isHeldBack = ref(false)

  async function change(enabled: boolean) {
    if (isChanging.value) return
    isChanging.value = true
    failure.value = ''
    const outcome = await transitionHelperAvailability({
      enabled,
      startTracking: () => plugins.startBackgroundLocation({ userInitiated: true }),
      confirmTracking: () => plugins.confirmLocationDeliveryDemand(),
      // Whoever is on the way to somebody is still followed by them.
      stopTracking: async () =>
        backgroundLocation.getActiveRequestId()
          ? { success: true, superseded: true }
          : plugins.stopBackgroundLocation(),
      persistAvailability: available => auth.updateProfile({ is_available_to_help: available }),
    })
    isChanging.value = false
    const hasTrackingFailed = !outcome.success && outcome.stage === 'tracking'
    isHeldBack.value = hasTrackingFailed && locationAccess.value !== 'open'
    if (outcome.success || isHeldBack.value) return
    failure.value = t(hasTrackingFailed ? 'trackingFailed' : 'saveFailed')
  }
  watch(locationAccess, access => access === 'open' && isHeldBack.value && change(true))

  const isReady = computed({
    get: () => user.value?.is_available_to_help === true,
    set: wanted => void change(wanted),
  })
  const needsPosition = computed(() => isReady.value || isHeldBack.value)
  return { isReady, isChanging, failure, needsPosition }
}

import { computed, ref } from 'vue'
import { useKnownUser } from '@/accounts/useKnownUser'
import { backgroundLocation } from '@/location/backgroundLocation'
import { transitionHelperAvailability } from '@/location/helperAvailability'
import { plugins } from '@/phone/nativePlugins'
import { useAuthStore } from '@/server/auth/authStore'
import t from './profileTexts'

/** Whether somebody is ready to help. It holds only while their position reaches the service. */
export function useReadiness() {
  const auth = useAuthStore()
  const user = useKnownUser()
  const isChanging = ref(false)
  const failure = ref('')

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
    if (!outcome.success) failure.value = t(outcome.stage === 'tracking' ? 'trackingFailed' : 'saveFailed')
  }

  const isReady = computed({
    get: () => user.value?.is_available_to_help === true,
    set: wanted => void change(wanted),
  })
  return { isReady, isChanging, failure }
}

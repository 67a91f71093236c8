import { ref } from 'vue'
import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { singleFlight } from '@/lib/singleFlight'
import { initPushNotifications, requestNotificationPermission } from '@/push/browser/webPush'
import { readDeviceNotificationPrompt } from '@/push/readDeviceNotificationPrompt'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import t from './settingsTexts'

const toast = useToast()

/* One device, however many parts of the page speak of it. */

/** Allowed, but the service doesn't know this device: nothing would ever come, and nobody would know. */
let isUnregistered = false
const read = () => (isUnregistered ? 'ask' : readDeviceNotificationPrompt())
const devicePushPrompt = ref<ReturnType<typeof read>>(read())
const devicePushBusy = ref(false)

/** Whether the person allows notifications. Browsers ask them only within a press. */
const enableDeviceNotifications = singleFlight(async () => {
  devicePushBusy.value = true
  const isRegistered = await requestNotificationPermission()
  devicePushBusy.value = false
  const isAllowed = areNotificationsAllowed()
  isUnregistered = isAllowed && !isRegistered
  devicePushPrompt.value = read()
  if (isRegistered) toast.success(t('notify.device.enabledBody'), t('notify.device.enabledTitle'))
  if (isUnregistered) toast.error(t('notify.device.failedBody'), t('notify.device.failedTitle'))
  return isAllowed
})

/** Somebody may have allowed them in the settings meanwhile. */
async function lookAgain() {
  if (devicePushPrompt.value !== 'blocked') return
  devicePushPrompt.value = read()
  await initPushNotifications()
}

/** Notifications on this device: what to tell or to ask about them, and the way to have them. */
export function useDeviceNotificationPrompt() {
  devicePushPrompt.value = read()
  // The browser's question would vanish with the page, and after a few times never come again.
  protectDraft(() => devicePushBusy.value)
  return { devicePushPrompt, devicePushBusy, enableDeviceNotifications, lookAgain }
}

import { useOwnSettings } from '@/accounts/ownSettings'
import { isNativeShell } from '@/lib/nativeShell'
import { initializePushNotifications } from '@/push/pushService'
import type { User } from '@/server/auth/user'
import { readPlatformSnapshot, webPushSupport } from '@/shell/applePlatform'
import { useToast } from '@/shell/toasts/useToast'
import t from './settingsTexts'
import { useSettingChange } from './useSettingChange'
import { useDeviceNotificationPrompt } from './useDeviceNotificationPrompt'

type NotificationField =
  'notify_new_requests' | 'notify_messages' | 'notify_email_digest' | 'email_digest_locale' | 'notify_sound'

/** These reach people while the application is closed, when their device lets them. */
const PUSHED: readonly NotificationField[] = ['notify_new_requests', 'notify_messages']

/** What the person wants to hear of. A change shows at once; one that the service refuses goes back with a word. */
export function useNotificationSettings() {
  const settings = useOwnSettings()
  const save = useSettingChange(() => t('notify.saveFailedBody'))
  const toast = useToast()
  const { devicePushPrompt, enableDeviceNotifications } = useDeviceNotificationPrompt()

  function change<Field extends NotificationField>(field: Field, value: User[Field]) {
    if (value === true && PUSHED.includes(field)) void allowPushes()
    void save(field, value)
  }

  async function allowPushes() {
    const isHeard = devicePushPrompt.value === 'hidden' && !isNativeShell()
    if (isHeard || (await (isNativeShell() ? initializePushNotifications() : enableDeviceNotifications())))
      return
    const reason = webPushSupport(readPlatformSnapshot()) === 'needs_home_screen' ? 'pushIos' : 'pushDenied'
    toast.info(t(`notify.${reason}Body`), t(`notify.${reason}Title`))
  }

  return { settings, change }
}

import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { remoteConfig } from './remoteConfig'

interface HapticsPlugin {
  vibrate(options: { duration: number }): Promise<void>
  impact(options: { style: string }): Promise<void>
  notification(options: { type: string }): Promise<void>
}

const plugin = nativePlugin<HapticsPlugin>('Haptics')

/** How long a browser vibrates in place of the phone's own feedback. */
const IMPACTS = { light: 20, medium: 50, heavy: 100 }
const NOTIFICATIONS = {
  success: [50, 100, 50],
  warning: [100, 100, 100],
  error: [100, 100, 100, 100, 200],
}

const isEnabled = () => Boolean(remoteConfig.get('ui.hapticFeedback', true))

/** iPhones have no such thing in the browser. Others refuse it before the first touch, and report that as an error. */
function vibrateBrowser(pattern: VibratePattern) {
  if (navigator.userActivation?.hasBeenActive !== false) navigator.vibrate?.(pattern)
}

async function feel(pattern: VibratePattern, phone?: () => Promise<void>) {
  if (!isEnabled()) return
  if (phone && isNativeShell()) await phone().catch(() => vibrateBrowser(pattern))
  else vibrateBrowser(pattern)
}

/** Feedback that is felt in the hand. Nothing here rejects. */
export const haptics = {
  isEnabled,
  vibrate: (duration = 100) => feel(duration, () => plugin.vibrate({ duration })),
  vibratePattern: (pattern: number[]) => feel(pattern),

  impact: (style: keyof typeof IMPACTS = 'medium') =>
    feel(IMPACTS[style] ?? IMPACTS.medium, () => plugin.impact({ style: style.toUpperCase() })),

  notification: (type: keyof typeof NOTIFICATIONS = 'success') =>
    feel(NOTIFICATIONS[type] ?? NOTIFICATIONS.success, () =>
      plugin.notification({ type: type.toUpperCase() }),
    ),

  selection: () => haptics.impact('light'),
  cancel: async () => vibrateBrowser(0),
}

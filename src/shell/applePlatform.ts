import { isNativeShell } from '@/lib/nativeShell'

/** What decides how people on Apple devices install the application and get its notifications. */
export interface PlatformSnapshot {
  readonly userAgent: string
  readonly maxTouchPoints: number
  /** Runs as a web application installed on the device. */
  readonly standalone: boolean
  readonly native: boolean
  readonly notificationApi: boolean
  readonly pushApi: boolean
}

export function readPlatformSnapshot(): PlatformSnapshot {
  return {
    userAgent: navigator.userAgent,
    maxTouchPoints: navigator.maxTouchPoints ?? 0,
    standalone:
      (navigator as { standalone?: boolean }).standalone === true ||
      matchMedia('(display-mode: standalone)').matches,
    native: isNativeShell(),
    notificationApi: 'Notification' in window,
    pushApi: 'PushManager' in window && 'serviceWorker' in navigator,
  }
}

type Device = Pick<PlatformSnapshot, 'userAgent' | 'maxTouchPoints'>

/** An iPad presents itself as a Mac, but no Mac has a touch screen. */
export const isAppleTouchDevice = ({ userAgent, maxTouchPoints }: Device) =>
  /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && maxTouchPoints > 1)

export const isMacDesktop = ({ userAgent, maxTouchPoints }: Device) =>
  /Macintosh/.test(userAgent) && maxTouchPoints <= 1

export const isInstalledWebApp = ({ standalone, native }: PlatformSnapshot) => standalone && !native

export function webPushSupport(platform: PlatformSnapshot) {
  if (platform.native) return 'native'
  if (platform.notificationApi && platform.pushApi) return 'supported'
  return isAppleTouchDevice(platform) && !platform.standalone ? 'needs_home_screen' : 'unsupported'
}

/** What to tell or to ask about notifications. */
export function notificationPromptState(
  platform: PlatformSnapshot,
  permission: NotificationPermission = 'default',
) {
  const support = webPushSupport(platform)
  if (support === 'native') return 'hidden'
  if (support !== 'supported') return support
  return ({ granted: 'hidden', denied: 'blocked', default: 'ask' } as const)[permission]
}

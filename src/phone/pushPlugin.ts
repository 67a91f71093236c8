import { nativePlugin } from '@/lib/nativeShell'

interface DeliveredNotification {
  id: string
  /** What the service has sent with it: an object, or JSON text. */
  data?: unknown
}

export interface PushEvents {
  registration: { value: string }
  registrationError: { error: string }
  /** A push message while the application is open. */
  pushNotificationReceived: DeliveredNotification
  /** Somebody has tapped a notification. */
  pushNotificationActionPerformed: { notification: DeliveredNotification }
}

interface Permission {
  receive: 'prompt' | 'prompt-with-rationale' | 'granted' | 'denied'
}

export interface PushPlugin {
  checkPermissions(): Promise<Permission>
  /** Asks the person, and waits for them. */
  requestPermissions(): Promise<Permission>
  /** The token comes by the event `registration`. */
  register(): Promise<void>
  unregister(): Promise<void>
  getDeliveredNotifications(): Promise<{ notifications: DeliveredNotification[] }>
  removeDeliveredNotifications(shown: { notifications: DeliveredNotification[] }): Promise<void>
  removeAllDeliveredNotifications(): Promise<void>
  addListener<Name extends keyof PushEvents>(
    name: Name,
    hear: (event: PushEvents[Name]) => void,
  ): Promise<{ remove(): Promise<void> }>
}

/** Push messages as every phone has them. */
export const pushPlugin = nativePlugin<PushPlugin>('PushNotifications')

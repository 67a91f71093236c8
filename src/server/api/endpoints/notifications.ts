import { body, noRetry, query, type Abortable } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

interface Page {
  limit?: number
  offset?: number
  unread_only?: boolean
  locale?: string
}

/** In which language this device wants its push messages. */
interface PushLocale {
  platform: string
  installation_id: string
  application_id?: string
  notification_locale: string
  notification_locale_revision: number
}

export const notificationsApi = {
  getNotifications: (page: Page = {}, options?: Abortable) => GET`/notifications`(query(page), options),
  markNotificationRead: (notificationId: string) => PUT`/notifications/${notificationId}/read`(),
  markRequestNotificationsRead: (requestId: string) => PUT`/notifications/help-request/${requestId}/read`(),
  markAllNotificationsRead: () => PUT`/notifications/read-all`(),
  deleteNotification: (notificationId: string) => DELETE`/notifications/${notificationId}`(),
  syncPushNotificationLocale: (locale: PushLocale) => POST`/users/push-locale`(body(locale), noRetry),
}

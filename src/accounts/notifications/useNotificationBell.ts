import { useSocketEvents } from '@/server/live/useSocketEvents'
import { soundService } from '@/server/sounds/soundService'
import { definePerAccountState } from '../header/definePerAccountState'
import { createNotificationListState } from './notificationList'
import { useNotificationActions } from './useNotificationActions'
import { useNotificationList } from './useNotificationList'

/** As the header has last heard of them, on whatever screen. */
export const useNewestNotifications = definePerAccountState(createNotificationListState())

/** The newest notifications, for as long as the header is shown. */
export function useNotificationBell() {
  const list = useNewestNotifications()
  useSocketEvents({ 'notification:new': () => void soundService.playNotification() })
  return {
    list,
    ...useNotificationList(list, 10),
    ...useNotificationActions(list, Symbol('notification-bell')),
  }
}

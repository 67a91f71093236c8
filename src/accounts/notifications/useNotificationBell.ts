import { useSocketEvents } from '@/server/live/useSocketEvents'
import { soundService } from '@/server/sounds/soundService'
import { defineAccountState } from '../header/defineAccountState'
import { createNotificationListState } from './notificationList'
import { useNotificationList } from './useNotificationList'
import { useNotificationSteps } from './useNotificationSteps'

const useKeptList = defineAccountState(createNotificationListState())

/** The newest notifications, for as long as the header is shown. */
export function useNotificationBell() {
  const list = useKeptList()
  useSocketEvents({ 'notification:new': () => void soundService.playNotification() })
  return {
    list,
    ...useNotificationList(list, 10),
    ...useNotificationSteps(list, Symbol('notification-bell')),
  }
}

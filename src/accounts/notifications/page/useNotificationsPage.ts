import { computed, reactive } from 'vue'
import { callPerson } from '@/shell/root/windowEntries'
import { useToast } from '@/shell/toasts/useToast'
import { definePerAccountState } from '../../header/definePerAccountState'
import { createNotificationListState, type AppNotification } from '../notificationList'
import { groupNotificationsByDay } from '../notificationPresentation'
import { notificationCallTarget } from '../notificationRouting'
import t from '../notificationTexts'
import { useNotificationActions } from '../useNotificationActions'
import { useNotificationList } from '../useNotificationList'

/** Whoever comes back from what they have opened goes on where they were. */
const useKeptList = definePerAccountState(createNotificationListState())

export function useNotificationsPage() {
  const list = useKeptList()
  const loading = useNotificationList(list, 20)
  const { open, leaving, ...actions } = useNotificationActions(list, Symbol('notifications-page'))

  const days = computed(() => groupNotificationsByDay(list.value.items.filter(({ id }) => !leaving.has(id))))

  const opening = reactive(new Set<string>())
  async function openOnce(notification: AppNotification) {
    opening.add(notification.id)
    await open(notification)
    opening.delete(notification.id)
  }

  function callBack(notification: AppNotification) {
    const target = notificationCallTarget(notification)
    if (!target) return useToast().error(t('callBackError'))
    const { userId, callType, chatId } = target
    callPerson(userId, callType, { chatId, callee: notification.sender })
  }

  return { list, ...loading, days, opening, open: openOnce, callBack, ...actions }
}

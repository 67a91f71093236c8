import { getCurrentScope, reactive, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { ensureGone } from '@/server/api/requestErrors'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { publishNotificationRefresh } from './notificationChannel'
import {
  isUnread,
  markAllNotificationsReadInState,
  markNotificationReadInState,
  removeNotificationFromState,
  type AppNotification,
  type NotificationListState,
} from './notificationList'
import { notificationTargetRoute, openNotification } from './notificationRouting'
import t from './notificationTexts'

/** What people do with their notifications. Every list hears of it as soon as the service has confirmed it. */
export function useNotificationActions(list: Ref<NotificationListState>, source: symbol) {
  const router = useRouter()
  const toast = useToast()
  const owner = useOwnerId()
  const screen = getCurrentScope()

  /**
   * The screen may have changed before the service answers. The other lists still have to hear of it; a failure is
   * no matter for whoever reads something else by now.
   */
  function open(notification: AppNotification) {
    const ownerId = owner.value
    return openNotification({
      navigate: () => router.push(notificationTargetRoute(notification)),
      acknowledgeRead:
        isUnread(notification) &&
        (async () => accepted(await apiService.markNotificationRead(notification.id))),
      onReadAcknowledged() {
        list.value = markNotificationReadInState(list.value, notification.id)
        publishNotificationRefresh(ownerId, source)
      },
      onReadError: () => screen?.active && toast.error(t('markReadError')),
      isCurrent: () => ownerId === owner.value,
    })
  }

  const { isSending: isMarkingAll, send: markAll } = useSending(
    async run => {
      accepted(await apiService.markAllNotificationsRead())
      if (!run.current) return
      list.value = markAllNotificationsReadInState(list.value)
      publishNotificationRefresh(owner.value, source)
    },
    () => t('markAllError'),
    (_, fallback) => void toast.error(fallback),
  )

  /** Out of sight at once, and back if the service doesn't delete them. */
  const leaving = reactive(new Set<string>())
  async function remove(id: string) {
    const ownerId = owner.value
    if (leaving.has(id)) return
    leaving.add(id)
    try {
      await ensureGone(async () => accepted(await apiService.deleteNotification(id)))
      if (ownerId !== owner.value) return
      list.value = removeNotificationFromState(list.value, id)
      publishNotificationRefresh(ownerId, source)
    } catch {
      if (ownerId === owner.value) toast.error(t('deleteError'))
    } finally {
      leaving.delete(id)
    }
  }

  return { open, isMarkingAll, markAll, leaving, remove }
}

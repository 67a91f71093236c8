import { onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { mergedReload } from '@/lib/mergedReload'
import { interfaceLocale } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { soundService } from '@/server/sounds/soundService'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { otherRooms } from '@/shell/root/otherRooms'
import { useToast } from '@/shell/toasts/useToast'
import { keptForAccount, useOwnerId } from '../header/keptForAccount'
import { publishNotificationRefresh, subscribeNotificationRefresh } from './notificationChannel'
import {
  applyNotificationPage,
  createNotificationListState,
  isUnread,
  markAllNotificationsReadInState,
  markNotificationReadInState,
  parseNotificationsResponse,
  setNotificationUnreadCount,
  type AppNotification,
} from './notificationList'
import { notificationTargetRoute, openNotification } from './notificationRouting'
import t from './notificationTexts'

const LIMIT = 10
const useKeptList = keptForAccount(createNotificationListState())

/** The newest notifications, kept up to date while the header is shown. */
export function useNotificationBell() {
  const auth = useAuthStore()
  const router = useRouter()
  const toast = useToast()
  const source = Symbol('notification-bell')

  const owner = useOwnerId()
  const list = useKeptList()

  const {
    content: newest,
    state,
    errorTitle,
    load,
  } = useLoad(
    async run => {
      const page = { limit: LIMIT, offset: 0, locale: interfaceLocale.value }
      return parseNotificationsResponse(await apiService.getNotifications(page, run))
    },
    () => t('loadError'),
  )
  watch(newest, page => {
    if (!page) return
    const held = applyNotificationPage(list.value, page.items, { limit: LIMIT })
    list.value = setNotificationUnreadCount(held, page.unreadCount)
  })
  // Here or on another device.
  watch(list, ({ items }) => {
    const read = items.filter(item => !isUnread(item))
    if (read.length) otherRooms.notificationsRead(read.map(({ id }) => id))
  })
  const reload = mergedReload(async () => {
    if (auth.isAuthenticated) await load()
  })

  useSocketEvents({
    'socket:connected': reload,
    'notification:new': () => {
      void soundService.playNotification()
      void reload()
    },
  })
  listen(document, 'visibilitychange', () => !document.hidden && reload())
  onScopeDispose(
    subscribeNotificationRefresh(refresh => {
      // After changes of our own, too: a list on its way may be older. Hidden, the page loads when it is looked at.
      if (refresh.ownerId === owner.value && !document.hidden) void reload()
    }),
  )
  watch([owner, interfaceLocale], reload, { immediate: true })

  /** The screen may have changed before the service answers: the other lists still have to hear of it. */
  function open(notification: AppNotification) {
    const ownerId = owner.value
    return openNotification({
      navigate: () => router.push(notificationTargetRoute(notification)),
      acknowledgeRead: isUnread(notification) && (() => apiService.markNotificationRead(notification.id)),
      onReadAcknowledged() {
        list.value = markNotificationReadInState(list.value, notification.id)
        publishNotificationRefresh(ownerId, source)
      },
      onReadError: () => toast.error(t('markReadError')),
      isCurrent: () => ownerId === owner.value,
    })
  }

  const { isSending: isMarkingAll, send: markAll } = useSending(
    async run => {
      await apiService.markAllNotificationsRead()
      if (!run.current) return
      list.value = markAllNotificationsReadInState(list.value)
      publishNotificationRefresh(owner.value, source)
    },
    () => t('markAllError'),
    (_, fallback) => void toast.error(fallback),
  )

  return { list, state, errorTitle, reload, open, isMarkingAll, markAll }
}

import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { interfaceLocale } from '@/lib/texts'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useLoad } from '@/shell/loading/useLoad'
import { lazyFeatures } from '@/shell/root/lazyFeatures'
import { onReturn } from '@/shell/root/onReturn'
import { subscribeNotificationRefresh } from './notificationChannel'
import {
  applyNotificationPage,
  createNotificationListState,
  isUnread,
  parseNotificationsResponse,
  setNotificationUnreadCount,
  type NotificationListState,
} from './notificationList'

/**
 * Keeps a list of the newest notifications up to date, for as long as it is shown. It comes in pages of `limit`;
 * what is loaded again comes with all pages that were there, and replaces them at once.
 */
export function useNotificationList(list: Ref<NotificationListState>, limit: number) {
  const auth = useAuthStore()
  const owner = useOwnerId()

  /** How many there shall be: as many as there were, and another page once somebody has asked for it. */
  const wanted = ref(Math.max(limit, list.value.offset))
  /** What the next load goes on from. */
  let before = createNotificationListState()

  const { content, state, errorTitle, load } = useLoad(async run => {
    let loaded = before
    before = createNotificationListState()
    for (let pages = Math.ceil((wanted.value - loaded.offset) / limit); pages > 0; pages--) {
      loaded = await withNextPage(loaded, limit, run)
      if (!loaded.hasMore) break
    }
    return loaded
  })
  watch(content, loaded => loaded && (list.value = loaded), { flush: 'sync' })

  const loadOwn = async () => void (auth.isAuthenticated && (await load()))
  const reload = mergedReload(loadOwn)
  function loadMore() {
    // Whatever is on its way may move the pages: then all of them come anew.
    if (state.value !== 'loading') before = list.value
    wanted.value = list.value.offset + limit
    return load()
  }

  /** What tells of messages is read together with them. */
  const tellsOfMessages = () => list.value.items.some(item => item.type === 'new_message' && isUnread(item))
  useSocketEvents({
    'socket:connected': reload,
    'notification:new': reload,
    'chat:read': () => tellsOfMessages() && void reload(),
  })
  onReturn(reload)
  onScopeDispose(
    subscribeNotificationRefresh(({ ownerId }) => {
      // Hidden, the page loads when it is looked at.
      if (ownerId !== owner.value || document.hidden) return
      // After changes of its own, too: a list on its way may be older, and would bring back what was before.
      void (state.value === 'loading' ? load() : reload())
    }),
  )
  watch([owner, interfaceLocale], loadOwn, { immediate: true })
  // Here or on another device.
  watch(list, ({ items }) => {
    const read = items.filter(item => !isUnread(item))
    if (read.length) lazyFeatures.notificationsRead(read.map(({ id }) => id))
  })

  /** What becomes of the rows that shall follow. */
  const restState = computed(() =>
    list.value.hasMore && list.value.offset < wanted.value ? state.value : 'ready',
  )
  const isKnown = computed(() => Boolean(content.value ?? list.value.items.length))
  return { state, isKnown, errorTitle, reload, retry: load, restState, loadMore }
}

async function withNextPage(held: NotificationListState, limit: number, run: Run) {
  const page = { limit, offset: held.offset, locale: interfaceLocale.value }
  const { items, unreadCount } = parseNotificationsResponse(await apiService.getNotifications(page, run))
  return setNotificationUnreadCount(applyNotificationPage(held, items, { limit }), unreadCount)
}

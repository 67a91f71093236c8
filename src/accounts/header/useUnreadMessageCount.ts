import { onScopeDispose, watch } from 'vue'
import { listen } from '@/lib/listen'
import { mergedReload } from '@/lib/mergedReload'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { lazyFeatures } from '@/shell/root/lazyFeatures'
import { definePerAccountState } from './definePerAccountState'
import { GROUP_CHAT_READ_HTTP_SYNC_EVENT } from './groupReadAcknowledgement'

/** Everybody hears of each message in the chat of everybody: while many write there, all would ask at once. */
const LONGEST_REST_MS = 3000

const useKeptCount = definePerAccountState(0)

/** A screen shows all the chats, and counts what is unread in them. */
let isCounted = false

/** Shows this count in the header instead of the service's; null while not all lists of chats are there. */
export function showUnreadInHeader(count: () => number | null) {
  const unreadCount = useKeptCount()
  watch(
    count,
    unread => {
      isCounted = unread !== null
      if (unread !== null) unreadCount.value = unread
    },
    { immediate: true },
  )
  onScopeDispose(() => (isCounted = false))
}

/** How many messages wait to be read; 0 also while nobody knows. */
export function useUnreadMessageCount() {
  const auth = useAuthStore()
  const unreadCount = useKeptCount()
  const loading = useLatest()

  const reload = mergedReload(async () => {
    if (!auth.isAuthenticated || isCounted) return
    const run = loading.start()
    if (!run.current) return
    const askedAt = Date.now()
    try {
      const unread = readUnreadCount(accepted(await apiService.getUnreadCount({ signal: run.signal })))
      if (run.current && !isCounted) unreadCount.value = unread ?? 0
      // Some may have been read elsewhere while the application was closed.
      if (run.current && unread === 0) lazyFeatures.chatsRead('all', askedAt)
    } catch {
      // What was unread still is.
    }
  }, LONGEST_REST_MS)

  useSocketEvents({
    'chat:newMessage': reload,
    'chat:read': reload,
    'chat:readReceipt': reload,
    'chat:messageDeleted': reload,
    'chat:cleared': reload,
    'chat:removed': reload,
    'city_chat:listChanged': reload,
    'city_chat:read': reload,
    'global_chat:listChanged': reload,
    'global_chat:read': reload,
    'socket:connected': reload,
  })
  listen(document, 'visibilitychange', () => !document.hidden && reload())
  listen(window, GROUP_CHAT_READ_HTTP_SYNC_EVENT, reload)
  watch(useOwnerId(), reload, { immediate: true })
  return unreadCount
}

function readUnreadCount({ data, unread_count, count }: Record<string, unknown>): number | undefined {
  const inner = asRecord(data)
  const isNumber = (value: unknown): value is number => Number.isFinite(value)
  return [inner.unread_count, inner.count, data, unread_count, count].find(isNumber)
}

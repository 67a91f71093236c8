import { computed, ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { unshared } from '@/server/api/requestOptions'
import { getChats, saveChats } from '@/server/device/chatCache'
import { logger } from '@/server/logger'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'
import { sumUnreadCounts, type ChatListItem, type ChatListKind } from './chatList'
import t from './listsTexts'

const KINDS = {
  request: { fetch: apiService.getMyChats, failed: 'loadRequestError' },
  direct: { fetch: apiService.getDirectChats, failed: 'loadDirectError' },
  city: { fetch: apiService.getMyCityChats, failed: 'loadCityError' },
  global: { fetch: apiService.getMyGlobalChats, failed: 'loadGlobalError' },
} as const

/** The chats of one kind that the signed-in person has, as they are now. */
export function useChatList(kind: ChatListKind) {
  const { fetch, failed } = KINDS[kind]
  const list = useOwnList<ChatListItem>(
    async ({ signal }) => {
      const reply = await fetch({ ...unshared, signal })
      const rows = Array.isArray(reply) ? reply : accepted(reply).data
      if (!Array.isArray(rows)) throw new TypeError('CHAT_LIST_INVALID')
      saveChats(rows, kind).catch(error => logger.warn('A list of chats could not be kept:', error))
      return rows
    },
    () => t(failed),
    async () => (await getChats(kind)) as ChatListItem[],
  )
  /** The ids of the chats whose other side is writing. */
  const typing = ref<ReadonlySet<string>>(new Set())

  return {
    ...list,
    rows: list.entries,
    typing,
    unread: computed(() => sumUnreadCounts(list.entries.value)),
  }
}
export type ChatList = ReturnType<typeof useChatList>

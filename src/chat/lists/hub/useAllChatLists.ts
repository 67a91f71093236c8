import { computed } from 'vue'
import { showUnreadInHeader } from '@/accounts/header/useUnreadMessageCount'
import { sumUnreadCounts } from '../chatList'
import { useChatList } from '../useChatList'

/** Every conversation that the signed-in person has. The header counts what is unread as these lists do. */
export function useAllChatLists() {
  const lists = {
    direct: useChatList('direct'),
    request: useChatList('request'),
    city: useChatList('city'),
    global: useChatList('global'),
  }
  const all = Object.values(lists)
  const unread = computed(() => sumUnreadCounts(...all.map(({ entries }) => entries.value)))
  showUnreadInHeader(() => (all.every(({ state }) => state.value === 'ready') ? unread.value : null))
  return { ...lists, unread }
}

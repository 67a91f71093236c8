import { computed } from 'vue'
import { countUnreadChats } from '@/accounts/header/useUnreadChats'
import { useChatList } from './useChatList'

/** Every conversation that the signed-in person has. The header counts what is unread as these lists do. */
export function useAllChats() {
  const lists = {
    direct: useChatList('direct'),
    request: useChatList('request'),
    city: useChatList('city'),
    global: useChatList('global'),
  }
  const all = Object.values(lists)
  const unread = computed(() => all.reduce((sum, list) => sum + list.unread.value, 0))
  countUnreadChats(() => (all.every(({ state }) => state.value === 'ready') ? unread.value : null))
  return { ...lists, unread }
}

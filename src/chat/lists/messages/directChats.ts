import { chatListActivityTime, type ChatListItem } from '../chatList'

/** The chats with somebody or something of that name in them, the newest first. */
export function findDirectChats(rows: readonly ChatListItem[], search: string): ChatListItem[] {
  const text = search.toLowerCase()
  const isFound = ({ otherUser, lastMessage }: ChatListItem) =>
    [otherUser?.full_name, lastMessage?.content].some(words =>
      String(words ?? '')
        .toLowerCase()
        .includes(text),
    )
  const found = text.trim() ? rows.filter(isFound) : [...rows]
  const timeOf = (row: ChatListItem) => chatListActivityTime(row) || 0
  return found.sort((one, other) => timeOf(other) - timeOf(one))
}

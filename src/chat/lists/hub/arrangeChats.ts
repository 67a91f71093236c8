import { isOver } from '@/requests/helpRequest'
import { findChats, type ChatListItem } from '../chatList'

/** Pinned chats come first. Those of closed requests wait in an archive, except when somebody searches. */
export function arrangeChats(rows: readonly ChatListItem[], search: string) {
  const found = findChats(rows, search)
  const sorted = [...found.filter(({ isPinned }) => isPinned), ...found.filter(({ isPinned }) => !isPinned)]
  const isArchived = ({ helpRequest }: ChatListItem) => !search.trim() && isOver(helpRequest ?? {})
  return { active: sorted.filter(row => !isArchived(row)), archive: sorted.filter(isArchived) }
}

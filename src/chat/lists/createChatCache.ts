import { asRecord } from '@/lib/unknown'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { getChats, saveChats, updateChat, type CachedChat, type ChatType } from '@/server/device/chatCache'
import { isUnreadBy, writtenAt } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import type { ListCache } from '@/shell/loading/useOwnList'
import { forgetChat } from '../conversation/forgetChat'
import { messageCache } from '../conversation/messageCache'
import { cacheKeyOf } from '../outbox/destinations'
import type { ChatListItem } from './chatList'

/**
 * The device's copy of the chats of one kind. Several lists share it, and some store less of a chat than others need:
 * `readRows` has to check what is there.
 */
export const createChatCache = <Row extends { id: string }>(
  kind: ChatType,
  readRows: (chats: CachedChat[]) => Row[],
): ListCache<Row> => ({
  async read() {
    const chats = await getChats(kind)
    const me = useOwnerId().value
    return readRows(me ? chats.map(chat => asLastShown(chat, me)) : chats)
  },
  async write(rows) {
    const gone = await saveChats(rows, kind)
    // A chat of two that is missing comes back with its next message; out of a city's room the person has gone.
    if (kind === 'city') await Promise.all(gone.map(forgetRoom))
  },
})

/** Stores only the last message and unread count of changed chats: one may have been muted elsewhere meanwhile. */
export function cacheChangedChats(before: ChatListItem[], after: ChatListItem[] | null) {
  const changed = after?.filter((row, place) => row !== before[place]) ?? []
  for (const { id, lastMessage, unread_count } of changed) {
    updateChat({ id, lastMessage, unread_count }).catch(error =>
      logger.warn('The news of a chat could not be kept:', error),
    )
  }
  return after
}

/** No list was open while the person read and wrote in a chat: they must not find it as it was before. */
function asLastShown(chat: CachedChat, me: string): CachedChat {
  const { id, type, lastMessage } = chat
  const isRoom = type === 'city' || type === 'global'
  const chatType = isRoom ? type : 'direct'
  const shown = messageCache.shown(cacheKeyOf({ ownerUserId: me, chatType, chatId: id, cityChatId: id }))
  const last = shown.at(-1)
  if (!last || writtenAt(last) < writtenAt(asRecord(lastMessage))) return chat
  // A room opens at its newest message, and then all is read.
  const unread = isRoom ? [] : shown.filter(message => isUnreadBy(me, message))
  return { ...chat, lastMessage: last, unread_count: unread.length }
}

async function forgetRoom(cityChatId: string) {
  const ownerUserId = useOwnerId().value
  if (ownerUserId) await forgetChat({ ownerUserId, chatType: 'city', cityChatId })
}

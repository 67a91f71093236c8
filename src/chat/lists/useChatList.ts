import { computed } from 'vue'
import { onPresenceChange } from '@/friends/presence/onPresenceChange'
import { asRecord } from '@/lib/unknown'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { unshared } from '@/server/api/requestOptions'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { createRequestEndHandlers } from '@/server/live/events'
import { normalizeIncomingChatMessage } from '@/server/live/incomingChatMessage'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { lazyFeatures } from '@/shell/root/lazyFeatures'
import { createTypists } from '../reading/createTypists'
import { withoutPresence } from '../twoPeople/partner'
import {
  chatListActivityTime,
  idsOfReadChats,
  readChatRows,
  sumUnreadCounts,
  type ChatListItem,
  type ChatListKind,
} from './chatList'
import { cacheChangedChats, createChatCache } from './createChatCache'
import t from './listsTexts'
import {
  applyGroupListChange,
  applyGroupListRead,
  applyListMessage,
  applyListPresence,
  applyListRead,
} from './liveChanges'

const KINDS = {
  request: { fetch: apiService.getMyChats, failed: 'loadRequestError' },
  direct: { fetch: apiService.getDirectChats, failed: 'loadDirectError' },
  city: { fetch: apiService.getMyCityChats, failed: 'loadCityError' },
  global: { fetch: apiService.getMyGlobalChats, failed: 'loadGlobalError' },
} as const

/** The chats of one kind that the signed-in person has, as they are now, the newest first. */
export function useChatList(kind: ChatListKind) {
  const { fetch, failed } = KINDS[kind]
  const list = useOwnList<ChatListItem>(
    async ({ signal }) => {
      const askedAt = Date.now()
      const rows = readChatRows(readReplyList(await fetch({ ...unshared, signal })))
      lazyFeatures.chatsRead(idsOfReadChats(rows), askedAt)
      return rows
    },
    { fallback: () => t(failed), kept: createChatCache(kind, rows => readChatRows(rows).map(asKept)) },
  )
  const hear: typeof list.hear = change => list.hear(rows => cacheChangedChats(rows, change(rows)))
  const { typists, ...typing } = createTypists()
  useSocketEvents({ 'socket:connected': list.reload })
  if (kind === 'city' || kind === 'global') followRooms(kind, hear)
  else followChatsOfTwo(kind, { ...list, hear }, typing)
  if (kind === 'request') followRequests(() => hear(() => null))

  return {
    ...list,
    rows: computed(() => newestFirst(list.entries.value)),
    /** The ids of the chats whose other side is writing. */
    typing: computed<ReadonlySet<string>>(() => new Set(typists.value)),
    unread: computed(() => sumUnreadCounts(list.entries.value)),
  }
}
export type ChatList = ReturnType<typeof useChatList>

const newestFirst = (rows: ChatListItem[]) =>
  rows
    .map(row => ({ row, time: chatListActivityTime(row) || 0 }))
    .sort((one, other) => other.time - one.time)
    .map(({ row }) => row)

const asKept = (row: ChatListItem) =>
  row.otherUser ? { ...row, otherUser: withoutPresence(row.otherUser) } : row

type List = Pick<ReturnType<typeof useOwnList<ChatListItem>>, 'hear' | 'find'>

function followChatsOfTwo(
  kind: 'request' | 'direct',
  { hear, find }: List,
  typing: Pick<ReturnType<typeof createTypists>, 'remember' | 'forget'>,
) {
  const me = useOwnerId()

  function hearMessage(event: unknown) {
    const { chatId, requestId, senderId, message } = normalizeIncomingChatMessage(event)
    if (senderId !== me.value) typing.forget(String(chatId))
    const isOurs = Boolean(requestId) === (kind === 'request')
    // What stands in neither list is new in the one that it belongs to.
    if (isOurs || find(chatId)) hear(rows => applyListMessage(rows, chatId, message, me.value))
  }
  const hearRead = (event: unknown) => hear(rows => applyListRead(rows, event, me.value))
  /** What was said before a deleted message, and whether that one had been read, only the service knows. */
  const hearDeletion = (event: unknown) => find(asRecord(event).chatId) && hear(() => null)

  onPresenceChange(news => hear(rows => applyListPresence(rows, news)))
  useSocketEvents({
    'chat:newMessage': hearMessage,
    'chat:read': hearRead,
    'chat:readReceipt': hearRead,
    'chat:messageDeleted': hearDeletion,
    'chat:cleared': hearDeletion,
    'chat:removed': hearDeletion,
    'chat:typing'(event) {
      const { chatId, userId } = asRecord(event)
      if (userId !== me.value) typing.remember(String(chatId))
    },
    'chat:stopTyping': event => typing.forget(String(asRecord(event).chatId)),
  })
}

/** With a chosen helper a chat begins, and with the request it ends. */
function followRequests(renew: () => void) {
  useSocketEvents({
    response_accepted: renew,
    'helper:en_route': renew,
    ...createRequestEndHandlers(renew),
  })
}

function followRooms(kind: 'city' | 'global', hear: List['hear']) {
  const me = useOwnerId()
  const hearChange = (event: unknown) => hear(rows => applyGroupListChange(rows, event, me.value))
  const hearRead = (event: unknown) => hear(rows => applyGroupListRead(rows, event, me.value))
  if (kind === 'city') useSocketEvents({ 'city_chat:listChanged': hearChange, 'city_chat:read': hearRead })
  else useSocketEvents({ 'global_chat:listChanged': hearChange, 'global_chat:read': hearRead })
}

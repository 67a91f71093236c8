import { asRecord } from '@/lib/unknown'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { normalizeUnreadCount } from '../lists/chatList'
import type { ChangeRoom, GroupRoom } from './groupContracts'

/** Rooms of many that the signed-in person is in. All that is told of a room stands here alone. */
export function useJoinedRooms<Room extends GroupRoom>(...ways: Parameters<typeof useOwnList<Room>>) {
  const list = useOwnList<Room>(...ways)
  const change: ChangeRoom = (id, fields) =>
    list.hear(rooms => rooms.map(room => (room.id === id ? { ...room, ...fields } : room)))

  function hearCount(told: unknown) {
    const { cityChatId, globalChatId, participantsCount, participants_count } = asRecord(told)
    const count = normalizeUnreadCount(participantsCount ?? participants_count)
    change(String(cityChatId ?? globalChatId), { participants_count: count })
  }
  useSocketEvents({
    'city_chat:participantsCount': hearCount,
    'global_chat:participantsCount': hearCount,
    'socket:connected': list.reload,
  })
  return { ...list, change }
}

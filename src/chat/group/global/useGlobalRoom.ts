import { computed } from 'vue'
import { apiService } from '@/server/api/apiService'
import { isUnanswered } from '@/server/api/requestErrors'
import { getChats, updateChat } from '@/server/device/chatCache'
import { isGlobalRoom, parseGlobalChatJoin } from '../groupContracts'
import { useRooms } from '../useRooms'
import t from './globalTexts'

const readKept = async () => (await getChats('global')).filter(isGlobalRoom)

/** The room of everybody. Whoever opens it joins it, again and again: nobody is ever in it twice. */
export function useGlobalRoom() {
  const { entries, ...rooms } = useRooms(
    async ({ signal }) => {
      try {
        const room = parseGlobalChatJoin(await apiService.joinGlobalChat({ signal }))
        void updateChat({ ...room, type: 'global' })
        return [room]
      } catch (error) {
        // The page tells of a missing connection already, and the talk goes on without it.
        const kept = isUnanswered(error) ? await readKept() : []
        if (kept.length) return kept
        throw error
      }
    },
    () => t('connectErrorBody'),
    readKept,
  )
  return { ...rooms, room: computed(() => entries.value[0]) }
}

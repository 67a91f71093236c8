import { computed } from 'vue'
import { apiService } from '@/server/api/apiService'
import { isUnanswered } from '@/server/api/requestErrors'
import { createChatCache } from '../../lists/createChatCache'
import { isGlobalRoom, parseGlobalChatJoin, type GlobalRoom } from '../groupContracts'
import { useJoinedRooms } from '../useJoinedRooms'
import t from './globalTexts'

const kept = createChatCache<GlobalRoom>('global', rooms => rooms.filter(isGlobalRoom))

/** The room of everybody. Whoever opens it joins it, again and again: nobody is ever in it twice. */
export function useGlobalRoom() {
  const { entries, ...rooms } = useJoinedRooms(
    async ({ signal }) => {
      try {
        return [parseGlobalChatJoin(await apiService.joinGlobalChat({ signal }))]
      } catch (error) {
        // The page tells of a missing connection already, and the talk goes on without it.
        const known = isUnanswered(error) ? await kept.read() : []
        if (known.length) return known
        throw error
      }
    },
    { fallback: () => t('connectErrorBody'), kept },
  )
  return { ...rooms, room: computed(() => entries.value[0]) }
}

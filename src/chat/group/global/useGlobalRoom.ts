import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { parseGlobalChatJoin } from '../groupContracts'
import t from './globalTexts'

/** The room of everybody; opening its screen is joining it. */
export function useGlobalRoom() {
  const room = useLoad(
    async run => parseGlobalChatJoin(await apiService.joinGlobalChat(run)),
    () => t('connectErrorBody'),
  )
  void room.load()
  return room
}

import { apiService } from '@/server/api/apiService'
import { unshared } from '@/server/api/requestOptions'
import { createChatCache } from '../../lists/createChatCache'
import { isBrokenReplyError, isCityRoom, parseMyCityChats, type CityRoom } from '../groupContracts'
import { useJoinedRooms } from '../useJoinedRooms'
import t from './cityTexts'

export const useJoinedCityRooms = () =>
  useJoinedRooms<CityRoom>(
    async ({ signal }) => parseMyCityChats(await apiService.getMyCityChats({ ...unshared, signal })),
    {
      fallback: error => t(isBrokenReplyError(error) ? 'myChatsContractError' : 'myChatsLoadError'),
      kept: createChatCache('city', rooms => rooms.filter(isCityRoom)),
    },
  )

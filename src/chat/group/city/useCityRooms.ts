import { apiService } from '@/server/api/apiService'
import { unshared } from '@/server/api/requestOptions'
import { keptChats } from '../../lists/keptChats'
import { isBrokenReply, isCityRoom, parseMyCityChats, type CityRoom } from '../groupContracts'
import { useRooms } from '../useRooms'
import t from './cityTexts'

/** The rooms of the cities that the person has joined. */
export const useCityRooms = () =>
  useRooms<CityRoom>(
    async ({ signal }) => parseMyCityChats(await apiService.getMyCityChats({ ...unshared, signal })),
    {
      fallback: error => t(isBrokenReply(error) ? 'myChatsContractError' : 'myChatsLoadError'),
      kept: keptChats('city', rooms => rooms.filter(isCityRoom)),
    },
  )

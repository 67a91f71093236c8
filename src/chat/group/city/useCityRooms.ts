import { apiService } from '@/server/api/apiService'
import { unshared } from '@/server/api/requestOptions'
import { getChats, saveChats } from '@/server/device/chatCache'
import { logger } from '@/server/logger'
import { isCityRoom, parseMyCityChats, type CityRoom } from '../groupContracts'
import { useRooms } from '../useRooms'
import t from './cityTexts'

/** The rooms of the cities that the person has joined. */
export function useCityRooms() {
  return useRooms<CityRoom>(
    async ({ signal }) => {
      const rooms = parseMyCityChats(await apiService.getMyCityChats({ ...unshared, signal }))
      saveChats(rooms, 'city').catch(error => logger.warn('City rooms could not be kept:', error))
      return rooms
    },
    () => t('myChatsLoadError'),
    async () => (await getChats('city')).filter(isCityRoom),
  )
}

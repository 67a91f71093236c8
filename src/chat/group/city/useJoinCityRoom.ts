import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { useSending, type SendingRun } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import {
  isBrokenReplyError,
  parseCityChatJoin,
  type CityCatalogEntry,
  type CityRoom,
} from '../groupContracts'
import t from './cityTexts'

/** Makes the person a member of a city's room, once at a time. */
export function useJoinCityRoom(enter: (room: CityRoom, mayLead: boolean) => unknown) {
  async function join(run: SendingRun, city: CityCatalogEntry) {
    const { id: cityId, name: cityName, region } = city
    const reply = await apiService.joinCityChat({ cityId, cityName, region }, run)
    if (run.current) enter(parseCityChatJoin(reply, city), run.mayLead)
  }
  function tell(error: unknown) {
    // Whoever is no longer signed in hears that elsewhere.
    if (statusOf(error) === 401) return
    useToast().error(t(isBrokenReplyError(error) ? 'joinContractError' : 'joinError'), t('errorTitle'))
  }
  return useSending(join, String, tell)
}

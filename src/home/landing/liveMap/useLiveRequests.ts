import { computed, shallowRef } from 'vue'
import { distanceKm } from '@/lib/distanceMeters'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import type { Run } from '@/lib/useLatest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { sortNewestFirst, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequests } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { useRefreshingLoad } from '@/shell/loading/useRefreshingLoad'
import t from './liveMapTexts'

/** An open request, with the way to it as far as it is known. */
export type LiveRequest = HelpRequest & { distanceKm: number | null }

/** Places that are only guessed are not worth more. */
const GUESS_CONFIDENCE = 20

/** Who needs help now, the newest first. Nobody waits for their own place: the distances come when it is known. */
export function useLiveRequests() {
  const { content, state, errorTitle, load } = useRefreshingLoad(fetchRequests, () => t('loadError'), 30_000)
  const here = shallowRef<LatLon | null>(null)

  async function locate() {
    const fix = await smartGeolocation.getLocation({ patient: true })
    if (Number(fix?.confidence) > GUESS_CONFIDENCE) here.value = parseLatLon(fix?.lat, fix?.lon)
  }
  void locate()

  const requests = computed(() =>
    content.value?.map((request): LiveRequest => {
      const place = parseLatLon(request.latitude, request.longitude)
      return { ...request, distanceKm: here.value && place && distanceKm(here.value, place) }
    }),
  )
  return { requests, state, errorTitle, load }
}

const fetchRequests = async (run: Run) =>
  sortNewestFirst(readHelpRequests(await apiService.getHelpRequests({ status: 'active' }, run)))

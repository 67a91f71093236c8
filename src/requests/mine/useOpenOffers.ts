import { watch, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { fetchResponses } from '../fetchResponses'
import type { HelpRequest } from '../helpRequest'

/** Finds out how many responses the author can still choose from: those already declined are counted, too. */
export function useOpenOffers(requests: Readonly<Ref<HelpRequest[]>>) {
  const asking = useLatest()
  watch(
    requests,
    (rows, before = []) => {
      const { signal } = asking.start()
      for (const request of rows) {
        if (request.status !== 'active' || !request.responses_count) continue
        request.open_responses = before.find(({ id }) => id === request.id)?.open_responses
        fetchResponses(request.id, { signal })
          .then(
            offers => (request.open_responses = offers.filter(({ status }) => status === 'pending').length),
          )
          .catch(
            error =>
              isCancellationError(error) || logger.warn('The responses to a request are not known', error),
          )
      }
    },
    { flush: 'sync' },
  )
}

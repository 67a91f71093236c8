import { watch, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { fetchResponses } from './fetchResponses'
import type { HelpRequest } from './helpRequest'

/**
 * Finds out how many responses the author can still choose from, anew with every list: those already declined are
 * counted, too.
 */
export function useOpenOfferCounts(requests: Readonly<Ref<HelpRequest[]>>) {
  const asking = useLatest()

  async function count(request: HelpRequest, options: { signal: AbortSignal }) {
    try {
      const offers = await fetchResponses(request.id, options)
      request.open_responses = offers.filter(({ status }) => status === 'pending').length
    } catch (error) {
      if (!isCancellationError(error)) logger.warn('The open offers for a request are not known', error)
    }
  }
  watch(
    requests,
    (rows, before = []) => {
      const run = asking.start()
      for (const request of rows) {
        if (request.status !== 'active' || !request.responses_count) continue
        request.open_responses ??= before.find(({ id }) => id === request.id)?.open_responses
        void count(request, run)
      }
    },
    { flush: 'sync' },
  )
}

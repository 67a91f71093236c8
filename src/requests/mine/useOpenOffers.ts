import type { Ref } from 'vue'
import { askAboutEach } from '../askAboutEach'
import { fetchResponses } from '../fetchResponses'
import type { HelpRequest } from '../helpRequest'

/** Finds out how many responses the author can still choose from: those already declined are counted, too. */
export const useOpenOffers = (requests: Readonly<Ref<HelpRequest[]>>) =>
  askAboutEach(requests, (rows, before, options) =>
    rows
      .filter(({ status, responses_count }) => status === 'active' && responses_count)
      .map(async request => {
        request.open_responses = before.find(({ id }) => id === request.id)?.open_responses
        const offers = await fetchResponses(request.id, options)
        request.open_responses = offers.filter(({ status }) => status === 'pending').length
      }),
  )

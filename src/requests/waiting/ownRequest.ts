import { pluralCategory } from '@/lib/texts'
import { isForgotten } from '../forgotten'
import { countOffers, isUnderWay, type HelpRequest } from '../helpRequest'
import requestTexts from '../requestTexts'
import { requestDate, stageText } from '../requestWords'

/* What every screen says of the request with which somebody waits for help. */

export function ownRequestStatusText(request: HelpRequest) {
  if (request.en_route_started_at && isForgotten(request))
    return `${stageText(request)} · ${requestDate(request.en_route_started_at, Date.now())}`
  if (request.status !== 'active') return stageText(request)
  const count = countOffers(request)
  if (count) return `${count} ${requestTexts(`response.${pluralCategory(count)}`)}`
  return requestTexts(request.responses_count ? 'waiting.noneOpen' : 'waiting.noResponses')
}

/** To the helper, as soon as there is one. */
export const chatOrRequestPath = (request: HelpRequest) =>
  isUnderWay(request) ? `/chat/${request.id}` : `/my-requests?request=${request.id}`

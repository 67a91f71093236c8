import { pluralCategory } from '@/lib/texts'
import { countOffers, isUnderWay, type HelpRequest } from '../helpRequest'
import requestTexts from '../requestTexts'
import { dateIfForgotten, stageText } from '../requestWords'

/* What every screen says of the request with which somebody waits for help. */

export function ownRequestStatusText(request: HelpRequest) {
  if (request.status !== 'active')
    return [stageText(request), dateIfForgotten(request)].filter(Boolean).join(' · ')
  const count = countOffers(request)
  if (count) return `${count} ${requestTexts(`response.${pluralCategory(count)}`)}`
  return requestTexts(request.responses_count ? 'waiting.noneOpen' : 'waiting.noResponses')
}

/** To the helper, as soon as there is one. */
export const chatOrRequestPath = (request: HelpRequest) =>
  isUnderWay(request) ? `/chat/${request.id}` : `/my-requests?request=${request.id}`

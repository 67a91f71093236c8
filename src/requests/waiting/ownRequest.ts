import { pluralCategory } from '@/lib/texts'
import { countOffers, isUnderWay, type HelpRequest } from '../helpRequest'
import requestTexts from '../requestTexts'
import { stageText } from '../requestWords'

/* What every screen says of the request with which somebody waits for help. */

export function ownRequestStatusText(request: HelpRequest) {
  if (request.status !== 'active') return stageText(request)
  const count = countOffers(request)
  return count ? `${count} ${requestTexts(`response.${pluralCategory(count)}`)}` : requestTexts('ownSeen')
}

/** To the helper, as soon as there is one. */
export const chatOrRequestPath = (request: HelpRequest) =>
  isUnderWay(request) ? `/chat/${request.id}` : `/my-requests?request=${request.id}`

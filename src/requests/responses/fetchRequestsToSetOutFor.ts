import { fetchHelpedRequests } from '../fetchHelpedRequests'
import { stageOf } from '../helpRequest'

const DAY_MS = 86_400_000

/** The requests whose authors have chosen the person since yesterday, and wait for them to set out. */
export async function fetchRequestsToSetOutFor(options: { signal: AbortSignal }) {
  const helped = await fetchHelpedRequests(options, Date.now() - DAY_MS)
  return helped.filter(request => stageOf(request) === 'chosen')
}

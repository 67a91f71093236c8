/** What the service has told of a call, known here or not. */
type News = 'accepted' | 'ended'

const MOST = 32
const news = new Map<string, News>()

/**
 * Word of a call may be faster than the call itself: than the reply that creates it, a push message, or the code that
 * shows it. What is accepted or over must not ring any more.
 */
export function recordCallOutcome(callId: string, became: News) {
  news.delete(callId)
  news.set(callId, became)
  if (news.size > MOST) news.delete(news.keys().next().value!)
}

/** It rings on for other devices, and may do so here again. */
export const clearCallOutcome = (callId: string) => news.delete(callId)

/** Undefined while it may ring. */
export const callOutcomeOf = (callId: string) => news.get(callId)

/** What the service has told of a call, known here or not. */
type News = 'accepted' | 'ended'

const MOST = 32
const news = new Map<string, News>()

/**
 * Notes that a call was accepted or is over, so that it doesn't ring any more. That news may come before the call
 * itself: before the reply that creates it, a push message, or the code that shows it.
 */
export function recordCallOutcome(callId: string, became: News) {
  news.delete(callId)
  news.set(callId, became)
  if (news.size > MOST) news.delete(news.keys().next().value!)
}

/** Lets a call that couldn't be answered here ring again: the caller still waits. */
export const clearCallOutcome = (callId: string) => news.delete(callId)

/** Undefined while the call may ring. */
export const callOutcomeOf = (callId: string) => news.get(callId)

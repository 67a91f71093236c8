import { createSerialQueue } from '@/lib/createSerialQueue'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isRetryableStatus, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { parseRatingStatus, type RatingStatus } from './ratingContract'

export const fetchRatingStatus = async (requestId: string, options?: Pick<Run, 'signal'>) =>
  parseRatingStatus(await apiService.getRatingStatus(requestId, options), requestId)

/**
 * How far the two people of a help have rated each other. The service tells it of one help at a time, and of no change:
 * a screen asks once about what it shows, and again while no answer has come, or when people come back to it.
 */
export function useRatingStatusCheck(
  /** Null: nobody can tell as yet. */
  learn: (requestId: string, status: RatingStatus | null) => void,
) {
  const asking = useLatest()
  let run: Run | undefined
  /** One after the other: a browser has few connections, and people's steps need them. */
  const inTurn = createSerialQueue()
  const awaited = new Set<string>()
  const answers = new Map<string, RatingStatus | null>()
  /** Those without an answer that may still get one. */
  const missed = new Set<string>()

  async function renew(requestId: string) {
    if (awaited.has(requestId)) return
    awaited.add(requestId)
    if (!run?.current) run = asking.start()
    const mine = run
    const status = await inTurn(() => fetchRatingStatus(requestId, mine)).catch(error => {
      if (!mine.current) return null
      logger.warn('Nobody knows whether a help has been rated', error)
      if (isRetryableStatus(statusOf(error))) missed.add(requestId)
      return null
    })
    awaited.delete(requestId)
    if (!mine.current) return
    if (status) missed.delete(requestId)
    answers.set(requestId, status)
    learn(requestId, status)
  }
  function renewOpen() {
    for (const [requestId, status] of answers) {
      if (!status || (status.canRate ?? !status.currentUserHasRated)) void renew(requestId)
    }
  }

  keepUpToDate(renewOpen, { ask: () => missed.forEach(renew), isUnsure: () => missed.size > 0 })

  /** Asks about a help, unless the answer is known. */
  return (requestId: string) => void (answers.get(requestId) || renew(requestId))
}

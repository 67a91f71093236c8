import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { parseReviews } from './reviewsContract'
import t from './reviewTexts'

/** What others say of a person's help, the newest first. */
export function useReviews(userId: string) {
  const { entries, state, errorText, retry, reload } = useOwnList(
    async run => parseReviews(await apiService.getUserRatings(userId, run)),
    () => t('tryAgain'),
  )
  // Only the person who has been rated is told of it.
  useSocketEvents({ 'rating:new': reload, 'socket:connected': reload })
  return { reviews: entries, state, errorText, retry }
}

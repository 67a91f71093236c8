import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { parseReviews } from './reviewsContract'
import t from './reviewTexts'

/** What others say of a person's help, the newest first. */
export function useReviews(userId: string, read = parseReviews) {
  const { entries, state, errorText, retry, reload } = useOwnList(
    async run => read(await apiService.getUserRatings(userId, run)),
    { fallback: () => t('tryAgain'), canWait: true },
  )
  return { reviews: entries, state, errorText, retry, reload }
}

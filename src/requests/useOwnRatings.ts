import { watch, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import type { HelpRequest } from './helpRequest'
import { parseRatingStatus } from './ratingContract'

/** Finds out whether the person has rated the other one, of every help in a list that is completed. */
export function useOwnRatings<Entry>(
  entries: Readonly<Ref<Entry[]>>,
  /** The help of an entry, if there was one. */
  helpOf: (entry: Entry) => HelpRequest | false,
) {
  const asking = useLatest()
  const completed = (list: Entry[]) =>
    list.map(helpOf).filter((help): help is HelpRequest => help && help.status === 'completed')

  watch(
    entries,
    (list, before = []) => {
      const { signal } = asking.start()
      const known = new Map(completed(before).map(({ id, userHasRated }) => [id, userHasRated]))
      for (const help of completed(list)) {
        // Who has rated once has rated for good.
        help.userHasRated ||= known.get(help.id)
        if (help.userHasRated) continue
        apiService
          .getRatingStatus(help.id, { signal })
          .then(reply => (help.userHasRated ||= parseRatingStatus(reply, help.id).currentUserHasRated))
          .catch(
            error => isCancellationError(error) || logger.warn('The rating of a help is not known', error),
          )
      }
    },
    { flush: 'sync' },
  )
}

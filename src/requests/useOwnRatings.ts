import type { Ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { askAboutEach } from './askAboutEach'
import type { HelpRequest } from './helpRequest'
import { parseRatingStatus } from './ratingContract'

/** Whether the signed-in person has rated the other one of a completed help. */
export async function fetchHasRated(requestId: string, options: { signal: AbortSignal }) {
  const reply = await apiService.getRatingStatus(requestId, options)
  return parseRatingStatus(reply, requestId).currentUserHasRated
}

/** Finds out whether the person has rated the other one, of every help in a list that is completed. */
export function useOwnRatings<Entry>(
  entries: Readonly<Ref<Entry[]>>,
  /** The help of an entry, if there was one. */
  helpOf: (entry: Entry) => HelpRequest | false,
) {
  const completed = (list: Entry[]) =>
    list.map(helpOf).filter((help): help is HelpRequest => help && help.status === 'completed')

  askAboutEach(entries, (list, before, options) => {
    const known = new Map(completed(before).map(({ id, userHasRated }) => [id, userHasRated]))
    return completed(list).map(async help => {
      // Who has rated once has rated for good.
      help.userHasRated ||= known.get(help.id)
      if (help.userHasRated) return
      const hasRated = await fetchHasRated(help.id, options)
      // They may have done so meanwhile.
      help.userHasRated ||= hasRated
    })
  })
}

import type { Ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { askAboutEach } from './askAboutEach'
import type { HelpRequest } from './helpRequest'
import { parseRatingStatus } from './ratingContract'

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
      const reply = await apiService.getRatingStatus(help.id, options)
      help.userHasRated ||= parseRatingStatus(reply, help.id).currentUserHasRated
    })
  })
}

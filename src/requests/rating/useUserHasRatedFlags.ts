import { watch, type Ref } from 'vue'
import type { HelpRequest } from '../helpRequest'
import { useRatingStatusCheck } from './useRatingStatusCheck'

/** Nobody looks for a help of last year to rate it: about older ones a screen asks when they are opened. */
const NEWEST = 10

/**
 * Finds out whether the person has rated the other one, of the helps in a list. Gives the function that asks about one
 * that is opened.
 */
export function useUserHasRatedFlags<Entry>(
  entries: Readonly<Ref<Entry[]>>,
  /** The help of an entry, if it is one that can be rated. */
  helpOf: (entry: Entry) => HelpRequest | false,
) {
  const completed = (list: Entry[]) =>
    list.map(helpOf).filter((help): help is HelpRequest => help && help.status === 'completed')
  const ask = useRatingStatusCheck((requestId, status) => {
    const help = completed(entries.value).find(({ id }) => id === requestId)
    // They may have rated meanwhile.
    if (help && status) help.userHasRated ||= status.currentUserHasRated
  })
  const askAbout = (help: HelpRequest) => help.userHasRated || ask(help.id)

  watch(
    entries,
    (list, before = []) => {
      const known = new Map(completed(before).map(({ id, userHasRated }) => [id, userHasRated]))
      const helps = completed(list)
      for (const help of helps) help.userHasRated ||= known.get(help.id)
      helps.slice(0, NEWEST).forEach(askAbout)
    },
    { flush: 'sync' },
  )
  return (entry: Entry | undefined) => entry && completed([entry]).forEach(askAbout)
}

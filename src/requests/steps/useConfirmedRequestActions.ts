import { watch } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useConfirmedActions, type ConfirmedAction } from '@/shell/loading/useConfirmedActions'
import { isOver, type HelpRequest } from '../helpRequest'
import { fetchRatingStatus } from '../rating/useRatingStatusCheck'
import { useKnownOwnRequests } from '../waiting/useKnownOwnRequests'
import { takeRouteStep } from './routeSteps'

/** Where a screen keeps its requests: a list, or the one that it is about. */
export interface RequestKeeper {
  find(id: unknown): HelpRequest | undefined
  update(id: unknown, change: (request: HelpRequest) => void): void
  reload(): unknown
}

/** What each action makes of a request, and until when it can be taken. */
const rules = {
  complete: { change: { status: 'completed' }, isPast: isOver },
  // A help that has been given can only be completed.
  cancel: {
    change: { status: 'cancelled' },
    isPast: request => isOver(request) || Boolean(request.helper_marked_done),
  },
  rate: { change: { userHasRated: true } },
  pay: { change: { payment_completed: true } },
  workDone: { change: { helper_marked_done: true }, isPast: isOver },
} satisfies Record<string, Pick<ConfirmedAction<HelpRequest>, 'change' | 'isPast'>>

type Told = Omit<ConfirmedAction<HelpRequest>, 'change' | 'isPast'>

/**
 * The actions on a request that are confirmed in a dialog. Each screen offers some of them, and tells of them in words
 * of its own. `Kind` also names what else it opens one at a time with them.
 */
export function useConfirmedRequestActions<Kind extends string = never>(
  { find, update, reload }: RequestKeeper,
  words: Partial<Record<keyof typeof rules, Told>>,
) {
  const actions = Object.fromEntries(
    Object.entries(words).map(([kind, told]) => [kind, { ...told, ...rules[kind as keyof typeof rules] }]),
  ) as Partial<Record<Kind | keyof typeof rules, ConfirmedAction<HelpRequest>>>
  /** The reply to an action may have been lost. Whether a rating has arrived no request tells. */
  function catchUp() {
    const id = dialog.opened.value === 'rate' && dialog.entry.value?.id
    if (id) {
      fetchRatingStatus(id).then(
        ({ currentUserHasRated }) =>
          currentUserHasRated && update(id, request => (request.userHasRated = true)),
        () => {},
      )
    }
    return reload()
  }
  const { send, ...dialog } = useConfirmedActions({ find, reload: catchUp }, actions, (id, change) => {
    // A help that ends now has yet to be rated.
    const thanks = change.status === 'completed' && { userHasRated: false }
    update(id, request => Object.assign(request, change, thanks))
    void reload()
  })
  /** Another device of the person may have taken the step, and tells nobody here: money would be sent twice. */
  function open(...opening: Parameters<typeof dialog.open>) {
    dialog.open(...opening)
    void catchUp()
  }
  const known = useKnownOwnRequests()
  // Nobody waits for a request that is over, also where only the next list tells of it: the reply may have been lost.
  watch(
    () => dialog.entry.value && isOver(dialog.entry.value) && dialog.entry.value.id,
    endedId => endedId && (known.value = known.value.filter(({ id }) => id !== endedId)),
  )
  return {
    ...dialog,
    open,
    send,
    complete: () => send(({ id }) => apiService.completeHelpRequest(id)),
    cancel: (reason: string) => send(({ id }) => apiService.cancelHelpRequest(id, reason)),
    rate: (rating: { rating: number; comment: string | null }) =>
      send(({ id }) => apiService.createRating(id, rating)),
    reportWorkDone: () => send(({ id }) => takeRouteStep('workDone', id)),
  }
}
export type ConfirmedRequestActions = ReturnType<typeof useConfirmedRequestActions>

import { apiService } from '@/server/api/apiService'
import { useSteps, type Step } from '@/shell/loading/useSteps'
import type { HelpRequest } from '../helpRequest'
import { takeRouteStep } from './routeSteps'

/** Where a screen keeps its requests: a list, or the one that it is about. */
export interface RequestKeeper {
  find(id: unknown): HelpRequest | undefined
  update(id: unknown, change: (request: HelpRequest) => void): void
  reload(): unknown
}

/** What each step makes of a request. */
const changes = {
  complete: { status: 'completed', userHasRated: false },
  cancel: { status: 'cancelled' },
  rate: { userHasRated: true },
  pay: { payment_completed: true },
  workDone: { helper_marked_done: true },
} satisfies Record<string, Partial<HelpRequest>>

type Told = Omit<Step<HelpRequest>, 'change'>

/**
 * The steps on a request that are confirmed in a dialog. Each screen offers some of them, and tells of them in words of
 * its own. `Kind` also names what else it opens one at a time with them.
 */
export function useRequestSteps<Kind extends string = never>(
  { find, update, reload }: RequestKeeper,
  words: Partial<Record<keyof typeof changes, Told>>,
) {
  const steps = Object.fromEntries(
    Object.entries(words).map(([kind, told]) => [
      kind,
      { ...told, change: changes[kind as keyof typeof changes] },
    ]),
  ) as Partial<Record<Kind | keyof typeof changes, Step<HelpRequest>>>
  const { send, ...dialog } = useSteps({ find, reload }, steps, (id, change) => {
    update(id, request => Object.assign(request, change))
    void reload()
  })
  return {
    ...dialog,
    send,
    complete: () => send(({ id }) => apiService.completeHelpRequest(id)),
    rate: (rating: { rating: number; comment: string | null }) =>
      send(({ id }) => apiService.createRating(id, rating)),
    reportWorkDone: () => send(({ id }) => takeRouteStep('workDone', id)),
  }
}

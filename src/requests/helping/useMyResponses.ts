import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { useToast } from '@/shell/toasts/useToast'
import { useUserHasRatedFlags } from '../rating/useUserHasRatedFlags'
import t from './helpingTexts'
import { parseMyResponses, parseResponseDecisionEvent, type MyResponse } from './myResponsesContract'
import { responsesByTurn } from './responseSteps'

async function fetchMyResponses(run: Run) {
  const me = useOwnerId()
  return parseMyResponses(await apiService.getMyResponses(null, run), me.value)
}

/** All that a helper has offered, and what the requesters make of it. */
export function useMyResponses() {
  const toast = useToast()
  /** Taken back here: among the newcomers they would push the buttons below them away. */
  const withdrawn = new Set<string>()
  const isGone = ({ id, status }: MyResponse) => status === 'cancelled' && withdrawn.has(id)
  const list = useOwnList(
    async run => responsesByTurn(await fetchMyResponses(run)).filter(response => !isGone(response)),
    { newcomers: 'first' },
  )
  const { entries: responses, reload, find, update } = list
  const checkRating = useUserHasRatedFlags(
    responses,
    ({ status, helpRequest }) => status === 'accepted' && Boolean(helpRequest.user) && helpRequest,
  )

  const decide = (apply: (response: MyResponse, reason: string | null) => void) => (event: unknown) => {
    try {
      const { responseId, reason } = parseResponseDecisionEvent(event)
      // Offered on another device, it isn't in the list yet.
      if (!find(responseId)) return void reload()
      update(responseId, response => apply(response, reason))
    } catch {
      // Nobody can tell what was decided.
    }
  }

  /** Everybody hears it of every request. */
  const renew = (event: unknown) =>
    void (responses.value.some(({ helpRequest }) => helpRequest.id === helpRequestIdOf(event)) && reload())

  useSocketEvents({
    response_accepted: decide(response => {
      // Told again, it says nothing about how far the help has come.
      if (response.status !== 'accepted')
        Object.assign(response.helpRequest, { status: 'accepted', updated_at: new Date().toISOString() })
      response.status = 'accepted'
      toast.success(t('responseAccepted'), t('responseAcceptedTitle'))
    }),
    response_rejected: decide((response, reason) => {
      response.status = 'rejected'
      response.rejection_reason = reason
      const name = response.helpRequest.user?.full_name
      toast.warning([name, reason || t('notChosen')].filter(Boolean).join(': '), t('responseRejectedTitle'))
    }),
    ...createRequestEndHandlers(reload),
    'helpRequest:statusChanged': renew,
    'helpRequest:removed': renew,
    'helper:arrived_self': reload,
    'payment:payer_confirmed': reload,
    'socket:connected': reload,
  })

  function remove(id: string) {
    withdrawn.add(id)
    list.remove(id)
  }
  return { ...list, responses, remove, checkRating }
}

export type MyResponses = ReturnType<typeof useMyResponses>

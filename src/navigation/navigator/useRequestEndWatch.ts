import { onScopeDispose, watch, watchEffect, type Ref } from 'vue'
import { useLatest, type Run } from '@/lib/useLatest'
import { isOver as isOverNow, type HelpRequest } from '@/requests/helpRequest'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { getProblemTypeName } from '@/shell/problemNames'
import { guidedTo } from '@/shell/root/presence'
import t from './navigatorTexts'
import { checkServedRequest, driveEndReason, type DriveEndReason } from './requestLink'

export type LinkedRequest = Pick<HelpRequest, 'id'> & Partial<HelpRequest>

interface Steps {
  ownerId: Readonly<Ref<string | null>>
  requests: () => readonly LinkedRequest[]
  /** The request of the drive that is under way. */
  linked: () => string | null
  /** The person is on the way there as its helper. */
  isServed: (id: string) => boolean
  /** Ends what belongs to a request. */
  end: (id: string, why: DriveEndReason) => void
}

/** A drive to somebody who needs help lasts until another helps them, and no longer than their request. */
export function useRequestEndWatch({ ownerId, requests, linked, isServed, end }: Steps) {
  const over = new Set<string>()
  const checking = useLatest()
  const find = (id: string) => requests().find(request => request.id === id)
  const isOver = (id: string) => over.has(id) || isOverNow(find(id) ?? {})

  function terminate(id: string, why: DriveEndReason) {
    // Who has found another helper may look for one again.
    if (why !== 'taken') over.add(id)
    end(id, why)
  }
  const hearEnd = (why: DriveEndReason) => (event: unknown) => {
    const id = helpRequestIdOf(event)
    if (id) terminate(id, why)
  }
  useSocketEvents({
    ...createRequestEndHandlers(hearEnd('over')),
    'helpRequest:cancelled': hearEnd('cancelled'),
    // A cut line may have kept quiet that it is over.
    'socket:connected'() {
      const id = linked()
      if (id) void ask(id, checking.start())
    },
  })

  /**
   * Whether the service knows the signed-in person as the helper. A clear no ends what belongs to the request, unless it
   * still waits for one.
   */
  async function ask(id: string, run: Run) {
    const served = ownerId.value ? await checkServedRequest(ownerId.value, id, run) : 'unknown'
    if (!run.current || served === 'unknown') return false
    if (typeof served === 'object') return !isOver(id)
    if (served !== 'open') terminate(id, served)
    else if (isServed(id)) terminate(id, 'taken')
    return false
  }

  watch(
    requests,
    (now, before) => {
      const id = linked()
      if (!id) return
      const has = (list?: readonly LinkedRequest[]) => list?.some(request => request.id === id)
      if (isOver(id)) terminate(id, driveEndReason(find(id) ?? {}))
      else if (has(before) && !has(now)) void ask(id, checking.start())
    },
    { immediate: true },
  )

  // Whoever still looks for a helper doesn't wait for this one.
  watchEffect(() => {
    const id = linked()
    guidedTo.value = id && find(id)?.status === 'active' ? null : id
  })
  onScopeDispose(() => (guidedTo.value = null))

  return {
    isOver,
    ask,
    nameOf: ({ user, user_name, problem_type }: LinkedRequest & { user_name?: unknown }) =>
      `${user?.full_name || user_name || t('client')} - ${getProblemTypeName(problem_type)}`,
  }
}

import { watch, type Ref } from 'vue'
import { useLatest, type Run } from '@/lib/useLatest'
import { isOver as isOverNow, type HelpRequest } from '@/requests/helpRequest'
import { helpRequestIdOf, whenRequestEnds } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { getProblemTypeName } from '@/shell/problemNames'
import t from './navigatorTexts'
import { findServed } from './requestLink'

export type LinkedRequest = Pick<HelpRequest, 'id'> & Partial<HelpRequest>

interface Steps {
  ownerId: Readonly<Ref<string | null>>
  requests: () => readonly LinkedRequest[]
  /** The request of the drive that is under way. */
  linked: () => string | null
  /** Ends what belongs to a request. */
  end: (id: string) => void
}

/** A drive to somebody who needs help lasts no longer than their request, and is only for its helper. */
export function useRequestLink({ ownerId, requests, linked, end }: Steps) {
  const over = new Set<string>()
  const checking = useLatest()
  const find = (id: string) => requests().find(request => request.id === id)
  const isOver = (id: string) => over.has(id) || isOverNow(find(id) ?? {})

  function terminate(id: string) {
    over.add(id)
    end(id)
  }
  const hearEnd = (event: unknown) => {
    const id = helpRequestIdOf(event)
    if (id) terminate(id)
  }
  useSocketEvents(whenRequestEnds(hearEnd))

  /** Whether the service knows the signed-in person as the helper. A clear no ends what belongs to the request. */
  async function ask(id: string, run: Run) {
    const served = ownerId.value ? await findServed(ownerId.value, id, run) : 'unknown'
    if (!run.current) return false
    if (!served) terminate(id)
    return served !== 'unknown' && !isOver(id)
  }

  watch(
    requests,
    (now, before) => {
      const id = linked()
      if (!id) return
      const has = (list?: readonly LinkedRequest[]) => list?.some(request => request.id === id)
      if (isOver(id)) terminate(id)
      else if (has(before) && !has(now)) void ask(id, checking.start())
    },
    { immediate: true },
  )

  return {
    isOver,
    ask,
    nameOf: ({ user, user_name, problem_type }: LinkedRequest & { user_name?: unknown }) =>
      `${user?.full_name || user_name || t('client')} - ${getProblemTypeName(problem_type)}`,
  }
}

import { computed, ref, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/shell/loading/replies'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../helpRequest'
import requests from '../requestTexts'
import t from './myRequestsTexts'
import type { RequestAction } from './requestActions'
import type { MyRequests } from './useMyRequests'
import { useSettlement } from './useSettlement'

interface Step {
  /** What it makes of the request. */
  change: Partial<HelpRequest>
  failed: () => string
  done?: () => [message: string, title: string]
}

const steps: Partial<Record<RequestAction, Step>> = {
  complete: {
    change: { status: 'completed' },
    failed: () => t('completeError'),
    done: () => [t('completeSuccess'), requests('done')],
  },
  cancel: { change: { status: 'cancelled' }, failed: () => t('cancel.error') },
  rate: {
    change: { userHasRated: true },
    failed: () => t('rate.error'),
    done: () => [t('rate.success'), t('rate.successTitle')],
  },
  pay: {
    change: { payment_completed: true },
    failed: () => t('pay.error'),
    done: () => [t('pay.success'), t('pay.successTitle')],
  },
}

/**
 * What the author does with a request. Each step is confirmed in a dialog, which stays open when it fails, and closes
 * as soon as the request has taken the step, be it by an earlier attempt whose reply was lost.
 */
export function useRequestActions({ find, update, reload }: MyRequests) {
  const toast = useToast()
  const settle = useSettlement()
  const action = ref<RequestAction>()
  const requestId = ref<string>()
  const request = computed(() => find(requestId.value))
  const step = computed(() => action.value && steps[action.value])
  const { isSending: isBusy, error, send, end } = useSending(take, () => step.value!.failed())

  function open(kind: RequestAction, { id }: HelpRequest) {
    if (action.value) return
    requestId.value = id
    error.value = ''
    action.value = kind
  }
  function close() {
    action.value = undefined
    end()
  }

  const isTaken = computed(() => {
    const change = Object.entries(step.value?.change ?? {})
    return (
      change.length > 0 &&
      change.every(([field, value]) => request.value?.[field as keyof HelpRequest] === value)
    )
  })
  watch(isTaken, () => {
    if (!isTaken.value) return
    if (step.value?.done) toast.success(...step.value.done())
    close()
  })

  async function take(_: Run, ask: (request: HelpRequest) => Promise<unknown>) {
    const [about, taken] = [request.value, step.value]
    if (!about || !taken) return
    try {
      accepted(await ask(about))
      update(about.id, request => Object.assign(request, taken.change))
    } finally {
      void reload()
    }
  }

  return {
    action,
    request,
    isBusy,
    error,
    open,
    close,
    complete: () => send(({ id }) => apiService.completeHelpRequest(id)),
    cancel: (reason: string) => send(({ id }) => apiService.cancelHelpRequest(id, reason)),
    rate: (rating: { rating: number; comment: string | null }) =>
      send(({ id }) => apiService.createRating(id, rating)),
    pay: () => send(settle),
  }
}

export type RequestActions = ReturnType<typeof useRequestActions>

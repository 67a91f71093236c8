import { onScopeDispose, reactive, watch } from 'vue'
import { locationAccess } from '@/location/locationAccess'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { failureText } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import requests from '../requestTexts'
import t from './helpingTexts'
import { parseReceiverConfirmation, type MyResponse } from './myResponsesContract'
import { isDriving, nextStep, resumePositions, stepsFor, takeRouteStep } from './routeSteps'
import type { MyResponses } from './useMyResponses'

const stepTexts = {
  onMyWay: {
    done: () => [t('routeStarted'), requests('onTheWay')],
    failed: () => t('startRouteError'),
  },
  arrived: {
    done: () => [t('arrivalSuccess'), requests('arrival')],
    failed: () => t('arrivalError'),
  },
  workDone: {
    done: () => [t('workDoneSuccess'), requests('done')],
    failed: () => t('workDoneError'),
  },
  confirmPayment: {
    done: () => [t('paymentReceivedSuccess'), t('paymentReceivedTitle')],
    failed: () => t('paymentReceivedError'),
  },
} satisfies Record<string, { done: () => [message: string, title: string]; failed: () => string }>

type Step = keyof typeof stepTexts

/** The way of an accepted helper, from setting out to the money. */
export function useRouteActions({ responses, update, reload }: MyResponses) {
  const auth = useAuthStore()
  const toast = useToast()
  /** The responses on which a step is being taken: one at a time for each. */
  const busy = reactive(new Set<string>())
  /** Why the last step on a response has failed. */
  const failures = reactive(new Map<string, { step: Step; text: string }>())
  /** Only as the screen opens or after a step: a drive that shows up by itself is one with another device. */
  let mayDriveHere = true
  let isOpen = true
  onScopeDispose(() => (isOpen = false))

  /** A step once begun is taken to its end, even if the helper leaves the screen. */
  async function take({ id }: MyResponse, step: Step, send: () => Promise<(response: MyResponse) => void>) {
    if (busy.has(id)) return
    busy.add(id)
    failures.delete(id)
    const session = auth.captureAuthSession()
    const isAwaited = () => isOpen && auth.isAuthSessionCurrent(session)
    const { done, failed } = stepTexts[step]
    try {
      const change = await send()
      if (!isAwaited()) return
      update(id, change)
      toast.success(...done())
    } catch (error) {
      if (!isAwaited() || isCancellationError(error)) return
      failures.set(id, { step, text: failureText(error, failed()) })
      // The reply to this press or an earlier one may have been lost: then the service is further than this list.
      void reload()
    } finally {
      busy.delete(id)
    }
  }

  function goOn(response: MyResponse) {
    const step = nextStep(response)
    if (!step) return
    mayDriveHere = true
    void take(response, step, async () => {
      const change = await takeRouteStep(step, response.help_request_id)
      return ({ helpRequest }) => Object.assign(helpRequest, change)
    })
  }

  function confirmPayment(response: MyResponse) {
    const paymentId = response.pendingPaymentId
    if (!paymentId) return
    void take(response, 'confirmPayment', async () => {
      parseReceiverConfirmation(await apiService.confirmPaymentAsReceiver(paymentId), paymentId)
      return response => (response.payment_confirmed = true)
    })
  }

  watch([responses, locationAccess], () => {
    const drive = mayDriveHere && responses.value.find(isDriving)
    mayDriveHere = Boolean(drive)
    if (drive) void resumePositions(drive.help_request_id)
  })

  /** A step that only seemed to fail is no longer to be taken. */
  function failureOf(response: MyResponse) {
    const last = failures.get(response.id)
    return last && stepsFor(response).includes(last.step) ? last.text : undefined
  }

  return { busy, failureOf, goOn, confirmPayment }
}

import { computed, onScopeDispose, reactive } from 'vue'
import { ignoreDoublePressOnChange } from '@/lib/ignoreDoublePress'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { failureText } from '@/shell/errorTexts/failureText'
import { useToast } from '@/shell/toasts/useToast'
import requestTexts from '../requestTexts'
import { useResumedDrive } from '../steps/ownDrive'
import { takeRouteStep } from '../steps/routeSteps'
import t from './helpingTexts'
import { parseReceiverConfirmation, type MyResponse } from './myResponsesContract'
import { nextRouteStepFor, requestsEnRoute, stepsFor } from './responseSteps'
import type { MyResponses } from './useMyResponses'

const stepTexts = {
  onMyWay: {
    done: () => [t('routeStarted'), requestTexts('onTheWay')],
    failed: () => t('startRouteError'),
  },
  arrived: {
    done: () => [t('arrivalSuccess'), requestTexts('arrival')],
    failed: () => t('arrivalError'),
  },
  workDone: {
    done: () => [t('workDoneSuccess'), requestTexts('done')],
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
  const { expectDrive } = useResumedDrive(computed(() => requestsEnRoute(responses.value)))
  let isOpen = true
  onScopeDispose(() => (isOpen = false))
  // Whoever presses a step again to hurry it doesn't mean the next one, which may stand there by then.
  ignoreDoublePressOnChange(() => responses.value.map(stepsFor).join())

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
      void reload() // the service knows by now how long the drive will take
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
    const step = nextRouteStepFor(response)
    if (!step) return
    expectDrive()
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

  /** A step that only seemed to fail is no longer to be taken. */
  function failureOf(response: MyResponse) {
    const last = failures.get(response.id)
    return last && stepsFor(response).includes(last.step) ? last.text : undefined
  }

  return { busy, failureOf, goOn, confirmPayment }
}

import { computed, ref } from 'vue'
import helpingTexts from '@/requests/helping/helpingTexts'
import { checkRequestEnded } from '@/requests/steps/endOfHelp'
import { takeRouteStep } from '@/requests/steps/routeSteps'
import { isUnanswered } from '@/server/api/requestErrors'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import t from './servedTexts'
import type { ServedRequestState } from './useServedRequest'

/** The helper's word that they are there, and later that the work is done. */
export function useServedSteps({ request, isShown, isNavigating, stopNavigation, end }: ServedRequestState) {
  const toast = useToast()
  const isReporting = ref(false)
  /** The request whose helper reads that they are there. */
  const arrivedAt = ref<string>()

  /** Once, whoever tells it first: the reply to the helper's own report, or the live connection. */
  function arrive(id?: string) {
    const served = request.value
    if (!served || served.id !== id || served.notified_helper_arrived) return
    if (isNavigating.value || isReporting.value) arrivedAt.value = id
    void stopNavigation()
    request.value = { ...served, notified_helper_arrived: true }
    isShown.value = false
  }
  useSocketEvents({ 'helper:arrived_self': event => arrive(helpRequestIdOf(event)) })

  async function markArrived() {
    if (!request.value || isReporting.value) return
    const { id } = request.value
    isReporting.value = true
    try {
      await takeRouteStep('arrived', id)
    } catch (error) {
      logger.warn('The arrival could not be reported', error)
      // A cut line may have kept quiet that nobody waits there any more.
      if (!isUnanswered(error) && (await checkRequestEnded(id).catch(() => false))) {
        await stopNavigation()
        end(id)
      }
      // The live connection may have told of it, and only the reply was lost.
      if (request.value && !request.value.notified_helper_arrived) toast.error(helpingTexts('arrivalError'))
    }
    arrive(id)
    isReporting.value = false
  }

  async function completeRequest() {
    const { id } = request.value!
    isReporting.value = true
    try {
      await takeRouteStep('workDone', id)
      end(id)
      toast.success(t('workDone'), t('workDoneTitle'))
    } catch (error) {
      logger.warn('The end of the work could not be reported', error)
      toast.error(t('workDoneError'), t('errorTitle'))
    }
    isReporting.value = false
  }

  return {
    isReporting,
    isArrivalOpen: computed(() => Boolean(request.value) && arrivedAt.value === request.value?.id),
    markArrived,
    completeRequest,
  }
}

import { useRouter } from 'vue-router'
import { isOver } from '@/requests/helpRequest'
import { handOverNavigationTarget } from '@/requests/steps/navigationTarget'
import { startFromHere } from '@/requests/steps/routeSteps'
import { failureText } from '@/shell/errorTexts/failureText'
import { useSending } from '@/shell/loading/useSending'
import { isTyping } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { chatRequestTexts as t } from './chatRequestTexts'
import { applyRoadsideRealtimeUpdate } from './roadsideRecord'
import type { useRequestRecord } from './useRequestRecord'

/** The helper sets out from the chat, and the map guides them to the place. */
export function useSettingOut(
  { request, update, reload }: ReturnType<typeof useRequestRecord>,
  expectDrive: () => void,
) {
  const router = useRouter()
  const toast = useToast()
  const isNeeded = () => request.value !== null && !isOver(request.value)

  function openNavigator() {
    handOverNavigationTarget(request.value!)
    void router.push({ name: 'map' })
  }

  const { isSending: isStarting, send: start } = useSending(
    async run => {
      const { id, latitude, longitude } = request.value!
      expectDrive()
      const told = await startFromHere(id).catch(async failure => {
        await reload()
        // The drive has begun, and only the reply was lost.
        if (request.value?.en_route) return {}
        throw failure
      })
      if (!run.current || !isNeeded()) return
      update(id, known => {
        const event = { ...told, helpRequestId: id }
        Object.assign(known, applyRoadsideRealtimeUpdate(known, event, { kind: 'en_route' }))
      })
      // Many write or say that they are coming while their phone finds itself: the map would cut them off.
      const hasPlace = typeof latitude === 'number' && typeof longitude === 'number'
      if (hasPlace && !isTyping()) return openNavigator()
      // The chat leads there, too, once it surely knows of the drive: the clocks may differ.
      await reload()
    },
    () => t('trackingError'),
    (failure, fallback) => {
      if (isNeeded()) toast.error(failureText(failure, fallback), t('trackingErrorTitle'))
    },
  )

  return { isStarting, start: () => start(), openNavigator }
}

import { mergedReload } from '@/lib/mergedReload'
import { isCancellationError } from '@/server/api/requestErrors'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { keepUpToDate } from '../loading/keepUpToDate'
import { lazyFeatures } from '../root/lazyFeatures'
import { responseDialogs } from './responseNotices'

/**
 * Closes the dialogs about responses that are no longer true: an offer may be withdrawn, or decided on another device,
 * also while nobody could tell of it.
 */
export function useResponseNoticeCleanup() {
  const check = mergedReload(async () => {
    const { newResponse, acceptance } = responseDialogs
    const [offer, help] = [newResponse, acceptance].map(({ isOpen, told }) => isOpen && told?.requestId)
    if (!offer && !help) return
    try {
      const { checkOfferOpen, checkHelpComing } = await lazyFeatures.responseNews()
      if (offer && !(await checkOfferOpen(offer, newResponse.told?.responseId))) newResponse.isOpen = false
      if (help && !(await checkHelpComing(help))) acceptance.isOpen = false
    } catch (error) {
      if (!isCancellationError(error)) logger.warn('Whether a notice still holds is not known:', error)
    }
  })
  /** Everybody hears it of every request. */
  function hearChange(event: unknown) {
    const requestId = helpRequestIdOf(event)
    if (Object.values(responseDialogs).some(({ told }) => told?.requestId === requestId)) void check()
  }

  keepUpToDate(check)
  useSocketEvents({
    'response:cancelled': check,
    'helpRequest:statusChanged': hearChange,
    'helpRequest:removed': hearChange,
    ...createRequestEndHandlers(check),
    'socket:connected': check,
  })
}

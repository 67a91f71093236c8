import { shallowRef } from 'vue'
import { callEach } from '@/lib/callEach'
import { defineTexts } from '@/lib/texts'
import { waitUntil } from '@/lib/waitUntil'
import { logger } from '@/server/logger'
import type { Person } from '@/server/person'
import { isSignedIn } from './presence'
import { showCallOpeningToast } from './showCallOpeningToast'

export const callStartTexts = defineTexts('callStart', {
  title: ['Звонок', 'Call'],
  failed: ['Не удалось начать звонок', 'The call could not be started'],
})

/** What the call is about, and whom it reaches: their name is shown before the service has answered. */
export interface CallOptions {
  chatId?: string | null
  helpRequestId?: string | null
  callee?: Partial<Omit<Person, 'rating'>> | null
}
type InitiateCall = (userId: string, callType?: 'audio' | 'video', options?: CallOptions) => unknown
type ShareRequest = (helpRequestId: string) => void

declare global {
  interface Window {
    __initiateCall?: InitiateCall
    __shareRequestHandlers?: ShareRequest[]
    __handleShareRequest?: ShareRequest
    /** Set by the map screen while it is open. */
    __mapViewShareHandler?: ShareRequest
  }
}

export interface CallOverlayHandle {
  initiateCall: InitiateCall
}
/** Who makes the calls, for whoever is signed in. */
export const callOverlayRef = shallowRef<CallOverlayHandle | null>(null)

/** After longer than that nobody expects the call any more. */
const PATIENCE_MS = 10_000

/** Calls somebody, from any screen. */
export const callPerson: InitiateCall = async (userId, callType = 'audio', options = {}) => {
  // The overlay comes a moment after the screen, which may have been pressed already.
  const isKnown = () => callOverlayRef.value || !isSignedIn.value
  if (!isKnown()) await showCallOpeningToast(waitUntil(isKnown, PATIENCE_MS))
  if (callOverlayRef.value) return callOverlayRef.value.initiateCall(userId, callType, options)
  logger.error('CallOverlay not available')
  alert(callStartTexts('failed'))
}

/** What may be asked for from outside without knowing who does it: a call, and sharing a help request. */
export function publishWindowEntries() {
  window.__initiateCall = callPerson

  window.__shareRequestHandlers = []
  window.__handleShareRequest = helpRequestId => {
    if (typeof window.__mapViewShareHandler === 'function') return window.__mapViewShareHandler(helpRequestId)
    const handlers = window.__shareRequestHandlers ?? []
    if (!handlers.length) logger.warn('No screen can share the request')
    callEach(
      handlers,
      share => share(helpRequestId),
      error => logger.error('Share request handler failed', error),
    )
  }
}

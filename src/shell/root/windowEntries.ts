import { logger } from '@/server/logger'

interface CallOptions {
  chatId?: string
  helpRequestId?: string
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

export interface CallStarter {
  initiateCall?: InitiateCall
}

/** What any screen may ask for without knowing who does it: a call, and sharing a help request. */
export function publishWindowEntries(callOverlay: () => CallStarter | null | undefined) {
  window.__initiateCall = (userId, callType = 'audio', options = {}) => {
    const initiateCall = callOverlay()?.initiateCall
    if (initiateCall) return initiateCall(userId, callType, options)
    logger.error('CallOverlay not available')
    alert('Не удалось начать звонок')
  }

  window.__shareRequestHandlers = []
  window.__handleShareRequest = helpRequestId => {
    if (typeof window.__mapViewShareHandler === 'function') return window.__mapViewShareHandler(helpRequestId)
    const handlers = window.__shareRequestHandlers ?? []
    if (!handlers.length) logger.warn('No screen can share the request')
    for (const share of handlers) {
      try {
        share(helpRequestId)
      } catch (error) {
        logger.error('Share request handler failed', error)
      }
    }
  }
}

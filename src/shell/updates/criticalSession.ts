declare global {
  interface Window {
    /** A call that somebody has answered on the notification, until it can be shown. */
    __pendingIncomingCall?: unknown
  }
}

/** Tells whoever shows calls of a pending one. */
export const INCOMING_CALL_EVENT = 'incomingCallPush'

/** In a call or a live talk with the assistant nothing may restart the application or cover the screen. */
export const isCriticalSessionActive = () =>
  Boolean(window.__kivrelCriticalSessionActive || window.__pendingIncomingCall)

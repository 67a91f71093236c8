import { wsService } from '@/server/live/wsService'
import { chatIdField, liveEventName, type Conversation } from '../conversation/conversation'

const REPEAT_MS = 1200
const PAUSE_MS = 2200

/** Tells the others in the chat that somebody is writing. */
export function createTypingSignal(conversation: Conversation) {
  let toldAt = -Infinity
  let pausing: number | undefined

  function tell(name: 'typing' | 'stopTyping') {
    if (wsService.isConnected) wsService.emit(liveEventName(conversation, name), chatIdField(conversation))
  }

  function stop() {
    clearTimeout(pausing)
    toldAt = -Infinity
    tell('stopTyping')
  }

  return {
    stop,
    /** To be called with every letter. */
    typed() {
      clearTimeout(pausing)
      pausing = window.setTimeout(stop, PAUSE_MS)
      if (performance.now() - toldAt < REPEAT_MS) return
      toldAt = performance.now()
      tell('typing')
    },
  }
}

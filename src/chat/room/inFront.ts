import { hasCode } from '@/lib/codedError'
import { logger } from '@/server/logger'
import { wsService } from '@/server/live/wsService'
import { chatIdField, liveEventName, type Conversation } from '../conversation/conversation'

/** The one chat that is in front of the person. The service sends no notifications of a chat that is entered. */
let inFront: Conversation | null = null

const isInFront = ({ scope }: Conversation) => inFront?.scope === scope

function tellLeave(conversation: Conversation) {
  if (wsService.isConnected) wsService.emit(liveEventName(conversation, 'leave'), chatIdField(conversation))
}

/** Enters the live room of a chat that has come to the front. */
export async function enterLiveRoom(conversation: Conversation): Promise<'entered' | 'refused' | 'failed'> {
  inFront = conversation
  try {
    const answer = await wsService.emitWithAck(
      liveEventName(conversation, 'join'),
      chatIdField(conversation),
      { rememberIntent: false },
    )
    if (String(answer[conversation.live.idField]) === conversation.id) return 'entered'
    logger.warn('Another chat has been entered than the one that was meant')
    tellLeave(conversation)
    return 'failed'
  } catch (error) {
    if (!hasCode(error, 'WS_ACK_DISCONNECTED')) logger.warn('Chat could not be entered:', error)
    return hasCode(error, 'CHAT_ACCESS_DENIED') ? 'refused' : 'failed'
  } finally {
    // What was told on leaving may have overtaken this entrance. Somebody who is back already stays.
    if (!isInFront(conversation)) tellLeave(conversation)
  }
}

export function leaveLiveRoom(conversation: Conversation) {
  if (inFront === conversation) inFront = null
  if (!isInFront(conversation)) tellLeave(conversation)
}

import { asRecord } from '@/lib/unknown'
import { acknowledged } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import type { ClientEventName } from '@/server/live/events'
import { wsService } from '@/server/live/wsService'

/** The chats learn from this that messages were read without the live connection. */
export const GROUP_CHAT_READ_HTTP_SYNC_EVENT = 'kivrel:group-chat-read-http-sync'

declare global {
  interface WindowEventMap {
    [GROUP_CHAT_READ_HTTP_SYNC_EVENT]: CustomEvent<unknown>
  }
}

type Outcome =
  | { success: true; transport: 'websocket' }
  | { success: true; transport: 'http'; data: Record<string, unknown> }
  | { success: false; transport?: 'http'; code: string; status?: number }

interface Reading {
  kind: 'city' | 'global'
  /** The event of the live connection, and what it carries; null when there is nothing to tell. */
  acknowledgement: { event: ClientEventName; payload: Record<string, unknown> } | null
  /** The same by an ordinary request, for when there is no live connection. */
  httpAcknowledge?: (payload: Record<string, unknown>) => Promise<unknown>
}

const codeOf = (failure: unknown) => {
  const { code } = asRecord(failure)
  return typeof code === 'string' && code ? code : undefined
}

/** Tells the service which messages of a group chat have been read. Never rejects. */
export async function acknowledgeGroupChatRead({
  kind,
  acknowledgement,
  httpAcknowledge,
}: Reading): Promise<Outcome> {
  if (!acknowledgement?.event || !acknowledgement.payload) {
    return { success: false, code: 'INVALID_GROUP_READ_ACKNOWLEDGEMENT' }
  }
  const { event, payload } = acknowledgement
  const tell = () => wsService.emitWithAck(event, payload, { rememberIntent: false })
  const enterRoom = () => {
    const { cityChatId, globalChatId } = payload
    const room = kind === 'city' ? { cityChatId } : { globalChatId }
    return wsService.emitWithAck(`${kind}_chat:join`, room, { rememberIntent: false })
  }

  let refusal: string | undefined
  if (wsService.socket?.connected) {
    try {
      await tell().catch(async error => {
        if (codeOf(error) !== 'GROUP_CHAT_READ_DENIED') throw error
        // The connection has forgotten the room.
        await enterRoom()
        await tell()
      })
      return { success: true, transport: 'websocket' }
    } catch (error) {
      refusal = codeOf(error)
    }
  }
  if (!httpAcknowledge) {
    return { success: false, code: refusal ?? 'GROUP_CHAT_READ_TRANSPORT_UNAVAILABLE' }
  }
  try {
    const data = acknowledged(await httpAcknowledge(payload))
    if (data.notification) {
      window.dispatchEvent(new CustomEvent(GROUP_CHAT_READ_HTTP_SYNC_EVENT, { detail: data.notification }))
    }
    return { success: true, transport: 'http', data }
  } catch (error) {
    const code = codeOf(asRecord(asRecord(error).response).data) ?? refusal ?? 'GROUP_CHAT_READ_HTTP_FAILED'
    return { success: false, transport: 'http', code, status: statusOf(error) || undefined }
  }
}

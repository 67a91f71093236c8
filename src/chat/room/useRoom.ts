import { onScopeDispose, watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { ServiceEvent } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService, type Handler } from '@/server/live/wsService'
import { useIsLooking } from '@/shell/root/useIsLooking'
import type { Chat } from '../conversation/chat'
import { liveEvent, named } from '../conversation/conversation'

/** Keeps the conversation in its live room, and hands on what is told there. */
export function useRoom({ conversation, messages, history, pinned }: Chat) {
  const { prefix, idField } = conversation.live
  const isLooking = useIsLooking()

  async function enter() {
    await wsService
      .emitWithAck(liveEvent(conversation, 'join'), named(conversation), { rememberIntent: false })
      .catch(() => {})
    await history.reload()
  }

  const hear = {
    newMessage: ({ message }) => messages.put(message as ChatMessage),
    messageEdited: edit => messages.edit(edit),
    messageDeleted: ({ messageId }) => messages.remove(messageId),
    pinnedMessage: pinned.learn,
  } satisfies Record<string, (event: Record<string, unknown>) => void>
  const ours = (handler: (event: Record<string, unknown>) => void) => (payload: unknown) => {
    const event = asRecord(payload)
    if (String(event[idField]) === conversation.id) handler(event)
  }
  useSocketEvents(
    Object.fromEntries(
      Object.entries(hear).map(([name, handler]) => [`${prefix}:${name}`, ours(handler)]),
    ) as Record<ServiceEvent, Handler>,
  )

  watch(
    () => [wsService.isConnected, isLooking.value],
    () => void enter(),
    { immediate: true },
  )
  onScopeDispose(() => wsService.emit(liveEvent(conversation, 'leave'), named(conversation)))
}

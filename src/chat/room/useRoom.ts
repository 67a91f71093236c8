import { onScopeDispose, watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { ServiceEvent } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService, type Handler } from '@/server/live/wsService'
import { useIsLooking } from '@/shell/root/useIsLooking'
import type { Chat, RoomHandlers } from '../conversation/chat'
import { liveEvent, named } from '../conversation/conversation'

/** Keeps the conversation in its live room, and hands on what is told there. */
export function useRoom({ conversation, messages, history, reading, pinned }: Chat) {
  const { prefix, idField } = conversation.live
  const isLooking = useIsLooking()

  async function enter() {
    await wsService
      .emitWithAck(liveEvent(conversation, 'join'), named(conversation), { rememberIntent: false })
      .catch(() => {})
    await history.reload()
  }

  const ours = (handler: RoomHandlers[string]) => (payload: unknown) => {
    const event = asRecord(payload)
    if (String(event[idField]) === conversation.id) handler(event)
  }
  const hear = (handlers: RoomHandlers) =>
    useSocketEvents(
      Object.fromEntries(
        Object.entries(handlers).map(([name, handler]) => [`${prefix}:${name}`, ours(handler)]),
      ) as Record<ServiceEvent, Handler>,
    )
  hear(reading.hears)
  hear({
    newMessage: ({ message }) => messages.put(message as ChatMessage),
    messageEdited: edit => messages.edit(edit),
    messageDeleted: ({ messageId }) => messages.remove(messageId),
    pinnedMessage: pinned.learn,
  })

  watch(
    () => [wsService.isConnected, isLooking.value],
    () => void enter(),
    { immediate: true },
  )
  onScopeDispose(() => wsService.emit(liveEvent(conversation, 'leave'), named(conversation)))
}

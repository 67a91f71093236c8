import { computed, onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { removeChat } from '@/server/device/chatCache'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import type { HeardEventName } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService, type LiveEventHandler } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import t from '../chatTexts'
import type { Chat, RoomHandlers } from '../conversation/chat'
import { chatIdField } from '../conversation/conversation'
import { enterLiveRoom, leaveLiveRoom } from './inFront'
import { useIsLooking } from './useIsLooking'

const RETRY_MS = 10_000

/** Keeps the conversation in its live room and up to date, and hands on what is told there. */
export function useLiveRoom({ conversation, messages, history, reading, pinned }: Chat) {
  const { live, traits } = conversation
  const router = useRouter()
  const isLooking = useIsLooking()
  const isInFront = computed(() => isLooking.value || !traits.leavesWhenHidden)
  const staying = useLatest()

  function askForMissed() {
    const last = messages.list.value.filter(message => !isPendingLocalMessage(message)).at(-1)
    if (last)
      wsService.emit('chat:getMissedMessages', { ...chatIdField(conversation), lastMessageId: last.id })
  }

  /** Tries until it is in the room and has the newest messages. Without a live connection it goes on asking for them. */
  async function stay() {
    const run = staying.start()
    while (run.current) {
      const entrance = await enterLiveRoom(conversation)
      if (!run.current) return
      if (entrance === 'entered' && traits.asksForMissed) askForMissed()
      const isUpToDate = await history.reload({ inSilence: true })
      if (history.isRefused.value) return goAway()
      if (entrance === 'refused' || (entrance === 'entered' && isUpToDate)) return
      await pause(RETRY_MS, run.signal)
    }
  }

  function goAway() {
    staying.end()
    leaveLiveRoom(conversation)
  }

  watch([() => wsService.isConnected, isInFront], () => (isInFront.value ? void stay() : goAway()), {
    immediate: true,
  })
  watch(history.isRefused, isRefused => !isRefused && isInFront.value && void stay())
  onScopeDispose(goAway)

  /** Under which events and messages say which chat they belong to. */
  const idNames = [live.idField, 'chatId', `${live.prefix}_id`]

  function hear(handlers: RoomHandlers) {
    const ours = (handler: RoomHandlers[string]) => (payload: unknown) => {
      const event = asRecord(payload)
      const ids = [event, asRecord(event.message)].flatMap(record => idNames.map(name => record[name]))
      if (live.isOnlyRoom || String(ids.find(Boolean)) === conversation.id) handler(event)
    }
    const events = Object.entries(handlers).map(([name, handler]) => [
      `${live.prefix}:${name}`,
      ours(handler),
    ])
    useSocketEvents(Object.fromEntries(events) as Record<HeardEventName, LiveEventHandler>)
  }

  const clear = () => {
    messages.clear()
    pinned.learn({ pinnedMessageId: null, pinnedMessage: null })
  }

  function leaveForGood() {
    clear()
    // The list opens with what the device keeps.
    removeChat(conversation.id).catch(error => logger.warn('A removed chat is still kept:', error))
    useToast().info(t('gone'))
    void router.replace('/my-chats')
  }
  // A chat of two was removed while nobody could tell so here. Rooms of many say themselves what has become of them.
  watch(conversation.refusal, status => {
    if (status === 404 && conversation.kind === 'direct') leaveForGood()
  })

  hear(reading.hears)
  hear(pinned.hears)
  hear({
    newMessage({ message: told, ...beside }) {
      // Some events have parts of the message beside it, or all of them.
      const message: ChatMessage = { ...beside, ...asRecord(told) }
      if (!message.id) return
      const isNew = !messages.find(message.id)
      messages.put(message)
      const { is_mine, message_type } = messages.find(message.id) ?? {}
      if (!isNew || is_mine || message_type === 'system' || !traits.tellsDelivery) return
      wsService.emit('chat:markDelivered', { ...chatIdField(conversation), messageIds: [message.id] })
    },
    missedMessages: ({ messages: missed }) => history.addMissed((missed ?? []) as ChatMessage[]),
    messageEdited: edit => messages.edit(edit),
    messageDeleted: ({ messageId }) => messages.remove(messageId),
    reaction: ({ messageId, reactions }) =>
      messages.change(messageId, { reactions: (reactions ?? []) as ChatMessage['reactions'] }),
    cleared: clear,
    removed: leaveForGood,
  })
}

import { computed, watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import { isUnreadBy, senderOf, type ChatMessage } from '@/server/device/chatMessages'
import { otherRooms } from '@/shell/root/otherRooms'
import { useIsLooking } from '@/shell/root/useIsLooking'
import type { Chat, Reading, RoomHandlers } from '../conversation/chat'
import { createGroupMark } from './createGroupMark'
import { createReceipts } from './createReceipts'
import { createTyping } from './createTyping'

/** What is read here and on the other side, and who is writing. */
export function createReading(chat: Chat): Reading {
  const { conversation, messages, history, view } = chat
  const { id, me, traits } = conversation
  const marksEach = traits.reads === 'each'
  const isLooking = useIsLooking()

  /** In a group `is_read` tells of the others, so there nothing counts as unread. */
  const isUnread = (message: ChatMessage) => marksEach && isUnreadBy(me, message)

  const typing = createTyping(chat)
  const marks = marksEach ? createReceipts(chat, isUnread) : createGroupMark(chat)

  /** Also when it has been read on another device: then nothing is marked here. */
  const isRead = computed(
    () =>
      isLooking.value &&
      history.state.value === 'ready' &&
      (marksEach ? !messages.list.value.some(isUnread) : view.isAtEnd.value),
  )
  watch(isRead, isRead => isRead && otherRooms.chatsRead([id]), { immediate: true })

  const hears: RoomHandlers = {
    ...typing.hears,
    ...marks.hears,
    newMessage: ({ message }) => typing.forget(String(senderOf(asRecord(message)))),
  }
  return { isUnread, saw: marks.saw, typists: typing.typists, hears }
}

import { computed, shallowRef, watch } from 'vue'
import { writtenAt } from '@/server/device/chatMessages'
import type { ChatMessages, HistoryLoader } from '../conversation/chat'
import { messagePreviewText } from '../messageKind'
import rowTexts from '../rows/rowTexts'
import { timeOfDay } from '../text/messageTime'

/** What readers are told: of a message that has just come, it alone and not the list, and of one that couldn't go. */
export function useScreenReaderAnnouncement({
  messages,
  history,
}: {
  messages: Pick<ChatMessages, 'list'>
  history: Pick<HistoryLoader, 'state'>
}) {
  const announcement = shallowRef('')
  let isUpToDate = false
  let latest = 0
  watch(messages.list, list => {
    const message = list.at(-1)
    const time = message && writtenAt(message)
    if (message && time! > latest) {
      latest = time!
      const from = message.sender?.full_name ?? ''
      if (isUpToDate && !message.is_mine) {
        announcement.value = [from, timeOfDay(time!), messagePreviewText(message)].filter(Boolean).join(', ')
      }
    }
    isUpToDate = history.state.value === 'ready'
  })

  const unsent = computed(() => messages.list.value.filter(({ is_failed }) => is_failed).at(-1))
  watch(
    () => unsent.value?.id,
    id => (announcement.value = id ? `${rowTexts('failed')}: ${messagePreviewText(unsent.value!)}` : ''),
  )
  return announcement
}

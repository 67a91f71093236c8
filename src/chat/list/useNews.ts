import { shallowRef, watch } from 'vue'
import type { Chat } from '../conversation/chat'
import { messagePreviewText } from '../messageKind'
import { timeOfDay, writtenAt } from '../text/messageTime'

/** What readers are told of a message that has just come: it alone, not the list. */
export function useNews({ messages, history }: Chat) {
  const news = shallowRef('')
  let isUpToDate = false
  let latest = 0
  watch(messages.list, list => {
    const message = list.at(-1)
    const time = message && writtenAt(message)
    if (message && time! > latest) {
      latest = time!
      const from = message.sender?.full_name ?? ''
      if (isUpToDate && !message.is_mine) {
        news.value = [from, timeOfDay(time!), messagePreviewText(message)].filter(Boolean).join(', ')
      }
    }
    isUpToDate = history.state.value === 'ready'
  })
  return news
}

import { onScopeDispose, watch } from 'vue'
import * as v from 'valibot'
import { object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { senderIdOf, type ChatMessage } from '@/server/device/chatMessages'
import { lazyFeatures } from '@/shell/root/lazyFeatures'
import type { Chat, RoomHandlers } from '../conversation/chat'
import { useIsLooking } from '../room/useIsLooking'
import { isInView } from './isInView'
import { markRead } from './markRead'

/** Whoever only scrolls past a message hasn't read it. What lies under a dialog is looked at again as often. */
const DWELL_MS = 300
const BATCH = 100

const text = v.pipe(v.unknown(), v.transform(String))
const Receipt = object({
  chatId: text,
  readBy: text,
  messageIds: v.array(text),
  readAt: v.pipe(v.string(), v.isoTimestamp()),
})

/** Between two people: each message is told to be read as soon as it is. */
export function createReadReceipts(chat: Chat, isUnread: (message: ChatMessage) => boolean) {
  const { conversation, messages } = chat
  const { id: chatId, me, path, traits } = conversation
  const isLooking = useIsLooking()

  let inSight: readonly string[] = []
  /** What has been in view since the timer runs. */
  let seen: string[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  let isTelling = false
  /** What the service has heard of. It may have its reasons not to mark something. */
  const told = new Set<string>()

  const unread = () =>
    inSight.filter(id => {
      const message = messages.find(id)
      return message && isUnread(message) && !told.has(id)
    })
  const seenNow = () =>
    unread().filter(id => {
      const row = document.getElementById(traits.rowId + id)
      return isInView(row, row?.closest('.chat'))
    })

  function look() {
    if (!isLooking.value) seen = []
    if (seen.length) return // More may come meanwhile.
    clearTimeout(timer)
    if (!isLooking.value || isTelling || !unread().length) return
    seen = seenNow()
    timer = setTimeout(() => {
      const read = seenNow().filter(id => seen.includes(id))
      seen = []
      void tell(read.slice(0, BATCH))
    }, DWELL_MS)
  }

  async function tell(messageIds: string[]) {
    if (messageIds.length) {
      isTelling = true
      try {
        const reply = accepted(await apiService.markMessagesRead(path, chatId, { messageIds }))
        const receipt = v.parse(Receipt, reply)
        if (receipt.readBy !== me) return
        if (reply.unreadMessageCount === 0) lazyFeatures.chatsRead([chatId])
        messageIds.forEach(id => told.add(id))
        hearReceipt({ ...receipt, messageIds: receipt.messageIds.filter(id => messageIds.includes(id)) })
      } catch {
        // Told again with the next news, or the next look.
        return
      } finally {
        isTelling = false
      }
    }
    look()
  }

  /** Whoever reads has read the words of the others, never their own. */
  function hearReceipt(event: Record<string, unknown>) {
    const { success, output } = v.safeParse(Receipt, event)
    if (!success || output.chatId !== chatId) return
    const { readBy, messageIds, readAt } = output
    if (![me, conversation.partner?.id ?? readBy].includes(readBy)) return
    const listed = messageIds.map(messages.find).filter(message => message !== undefined)
    const read = listed.filter(message => (senderIdOf(message) === me) === (readBy !== me))
    markRead(messages, read, readAt)
  }

  watch([messages.list, isLooking], look, { flush: 'post' })
  onScopeDispose(() => clearTimeout(timer))

  const hears: RoomHandlers = {
    delivered({ messageIds }) {
      for (const id of Array.isArray(messageIds) ? messageIds : []) {
        const message = messages.find(id)
        if (message?.is_mine && message.status !== 'read') messages.change(id, { status: 'delivered' })
      }
    },
    read: hearReceipt,
    readReceipt: hearReceipt,
  }
  return {
    saw(ids: string[]) {
      inSight = ids
      look()
    },
    hears,
  }
}

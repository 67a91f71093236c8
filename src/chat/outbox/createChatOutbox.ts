import { nextTick, onScopeDispose, watch } from 'vue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { listen } from '@/lib/listen'
import { isPendingLocalMessage, writtenAt } from '@/server/device/chatMessages'
import type { OutboxItem } from '@/server/device/offlineQueue'
import { toStorableValue } from '@/server/device/storable'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useToast } from '@/shell/toasts/useToast'
import attachTexts from '../attach/attachTexts'
import type { Chat, ChatOutbox } from '../conversation/chat'
import { isSameOutboxDestination } from './destinations'
import {
  cancelMessageOutbox,
  cancelMessagesTo,
  markOutboxMessageSent,
  processMessageOutbox,
  sendThroughOutbox,
} from './messageOutbox'
import { MESSAGE_OUTBOX_EVENT, tellStep, type OutboxStep } from './outboxSteps'
import { getMessageOutboxSnapshot } from './unsentMessages'
import { rowOf, toQuotedMessage } from './unsentRow'

/** Hands what is written to the outbox, and shows in the list how far each message has got. */
export function createChatOutbox(chat: Chat): ChatOutbox {
  const { conversation, messages, view, composer } = chat
  const { me, destination, traits } = conversation
  /** The unsent messages in the list, with the addresses under which the page shows their media. */
  const unsent = new Map<string, { item: OutboxItem; preview: string | null }>()

  function show({ phase, item, progress = 0 }: OutboxStep) {
    const preview = unsent.get(item.tempId)?.preview ?? previewOf(item)
    unsent.set(item.tempId, { item, preview })
    messages.put(rowOf(item, preview, phase, progress))
  }

  function forget(tempId: string) {
    const preview = unsent.get(tempId)?.preview
    if (preview) URL.revokeObjectURL(preview)
    unsent.delete(tempId)
  }

  /** What this screen has sent, unless another attempt was asked for. */
  const sentHere = new Set<string>()

  /** Whether a medium that the service doesn't take has gone back, with its words, to where it can be replaced. */
  function returnRefused(item: OutboxItem) {
    const { tempId, attachment, attempts, content, reply_to_id, reply_to, lastError } = item
    const { draft, progress } = composer
    const isMeant = traits.returnsRefusedUpload && sentHere.has(tempId) && attempts === 1
    const isFree = !draft.text.trim() && !draft.attachment && !progress.value
    if (!isMeant || !isFree || !attachment || attachment.kind === 'voice') return false
    draft.replyTo ??= messages.find(reply_to_id) ?? reply_to ?? null
    Object.assign(draft, { text: content, attachment })
    useToast().error(lastError || attachTexts('refused'), attachTexts('attachment'))
    return true
  }

  listen(window, MESSAGE_OUTBOX_EVENT, ({ detail }) => {
    const step = detail as OutboxStep
    const { phase, item, message } = step
    if (item.ownerUserId !== me || !isSameOutboxDestination(item, destination)) return
    if (phase === 'sent') messages.put(message!)
    else if (phase === 'canceled') {
      forget(item.tempId)
      messages.remove(item.tempId)
    } else if (phase === 'failed' && returnRefused(item)) {
      void cancelMessageOutbox(item).catch(() => show(step))
    } else {
      show(step)
      // Nobody may have told that the person can no longer write here; the history brings the reason.
      if (phase === 'failed') void chat.history.reload({ inSilence: true })
    }
  })

  // The service's copy may come by another way than as the answer: live, or with a page of the history.
  watch(messages.list, () => {
    for (const [tempId, { item }] of unsent) {
      const row = messages.find(tempId)
      if (!row || isPendingLocalMessage(row)) continue
      forget(tempId)
      void markOutboxMessageSent(item)
    }
  })

  let isOpen = true
  async function showWaiting() {
    const waiting = await getMessageOutboxSnapshot(me)
    for (const item of isOpen ? waiting : []) {
      if (!isSameOutboxDestination(item, destination) || unsent.has(item.tempId)) continue
      const phase = item.status === 'failed' || item.status === 'sending' ? item.status : 'queued'
      show({ phase, item })
    }
    await processMessageOutbox(me)
  }
  void showWaiting()
  useSocketEvents({ 'socket:connected': () => processMessageOutbox(me) })
  onScopeDispose(() => {
    isOpen = false
    ;[...unsent.keys()].forEach(forget)
  })

  /** Later than all that is in the list, whatever the clock of the device says: by it unsent messages are put in order. */
  function writtenNow() {
    const newest = messages.list.value.at(-1)
    return new Date(Math.max(Date.now(), (newest && writtenAt(newest) + 1) || 0)).toISOString()
  }

  function begin(item: Omit<OutboxItem, 'status' | 'attempts' | 'createdAt'>) {
    const message: OutboxItem = { ...item, createdAt: writtenNow(), status: 'sending', attempts: 0 }
    // Words may have waited for their photo until the chat was left, or even opened anew.
    tellStep({ phase: 'sending', item: message })
    void nextTick(view.scrollToLatest)
    void sendThroughOutbox(message)
  }

  return {
    send({ text, replyTo, attachment }) {
      const clientMsgId = generateUuidV4()
      const tempId = `temp-${clientMsgId}`
      sentHere.add(tempId)
      begin(
        toStorableValue({
          chatType: conversation.kind,
          chatId: conversation.id,
          ...destination,
          tempId,
          clientMsgId,
          ownerUserId: me,
          content: text,
          reply_to_id: replyTo && String(replyTo.id),
          reply_to: replyTo && toQuotedMessage(replyTo),
          attachment,
        }),
      )
    },
    retry({ id }) {
      const item = unsent.get(String(id))?.item
      if (item?.status !== 'failed') return
      sentHere.delete(item.tempId)
      // The words are worth more than the quote.
      const isQuoteGone = item.reply_to && chat.history.isDeleted(item.reply_to)
      const quote = isQuoteGone && { reply_to_id: null, reply_to: null }
      begin({ ...item, ...quote, nextAttemptAt: null, lastError: null })
    },
    async cancel({ id }) {
      const item = unsent.get(String(id))?.item
      if (item) await cancelMessageOutbox(item)
    },
    cancelAll: () => cancelMessagesTo(me, destination),
  }
}

function previewOf({ attachment }: OutboxItem): string | null {
  return attachment && attachment.kind !== 'document' ? URL.createObjectURL(attachment.blob) : null
}

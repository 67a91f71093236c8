import type { ChatMessage } from '@/server/device/chatMessages'
import type { OutboxItem } from '@/server/device/offlineQueue'

/** How far an unsent message has got. */
export interface OutboxStep {
  phase: 'queued' | 'uploading' | 'sending' | 'sent' | 'retry' | 'failed' | 'canceled'
  item: OutboxItem
  /** Of an upload, in per cent. */
  progress?: number
  /** As the service has it. */
  message?: ChatMessage
}

export const MESSAGE_OUTBOX_EVENT = 'kivrel:message-outbox'

const otherTabs = new BroadcastChannel(MESSAGE_OUTBOX_EVENT)
const tellHere = (step: OutboxStep) =>
  window.dispatchEvent(new CustomEvent(MESSAGE_OUTBOX_EVENT, { detail: step }))
otherTabs.onmessage = ({ data }: MessageEvent<OutboxStep>) => tellHere(data)

/** Tells every tab: any of them may show the chat, or be the one that sends. */
export function tellStep(step: OutboxStep) {
  tellHere(step)
  otherTabs.postMessage(step)
}

import { ref, shallowRef } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { Pinned } from '../conversation/chat'

/** The message that stands above the conversation. */
export function createPinned(): Pinned {
  return {
    message: shallowRef<ChatMessage | null>(null),
    isUpdating: ref(false),
    learn() {},
    async toggle() {},
  }
}

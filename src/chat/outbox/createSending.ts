import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import type { ChatMessage } from '@/server/device/chatMessages'
import { asRecord } from '@/lib/unknown'
import type { Chat, Sending } from '../conversation/chat'

/** Hands what is written to the outbox, and shows in the list how far each message has got. */
export function createSending({ conversation, messages }: Pick<Chat, 'conversation' | 'messages'>): Sending {
  async function attempt(message: ChatMessage) {
    const { content, reply_to_id, client_msg_id } = message
    try {
      const sent = { content, reply_to_id, client_msg_id }
      const reply = asRecord(await apiService.sendMessage(conversation.path, conversation.id, sent))
      messages.put(reply.data as ChatMessage)
    } catch {
      messages.change(message.id, { is_sending: false, is_failed: true })
    }
  }

  return {
    send({ text, replyTo }) {
      const client_msg_id = generateUuidV4()
      const message: ChatMessage = {
        id: `temp-${client_msg_id}`,
        client_msg_id,
        sender_id: conversation.me,
        content: text,
        reply_to_id: replyTo ? String(replyTo.id) : null,
        createdAt: new Date().toISOString(),
        is_sending: true,
      }
      messages.put(message)
      void attempt(message)
    },
    retry: message => void attempt(message),
    async cancel(message) {
      messages.remove(message.id)
    },
    async cancelAll() {},
  }
}

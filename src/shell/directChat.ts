import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { accepted } from './loading/replies'

/** Where to write to somebody: the chat with them, or their profile when it can't be opened. */
export async function findDirectChat(userId: string, run: Run): Promise<string> {
  try {
    const reply = accepted(await apiService.startDirectChatWithUser(userId, run))
    const { chatId } = { ...reply, ...asRecord(reply.data) }
    if (chatId) return `/direct-chat/${encodeURIComponent(String(chatId))}`
    logger.error('No chatId in response:', reply)
  } catch (error) {
    if (run.current) logger.error('Error creating chat:', error)
  }
  return `/user/${userId}`
}

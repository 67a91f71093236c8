import { useRouter } from 'vue-router'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { accepted } from './loading/replies'
import { useSending } from './loading/useSending'

/** The way to write to somebody, by their id. Whoever has left meanwhile is led nowhere. */
export function useDirectChat(
  /** For screens that have something to close before. */
  leaveFor?: (path: string) => void,
) {
  const router = useRouter()
  const { isSending: isOpening, send: openChat } = useSending<string>(
    async (run, userId) => {
      const path = await findDirectChat(userId, run)
      if (!run.current) return
      if (leaveFor) leaveFor(path)
      else await router.push(path)
    },
    () => '',
  )
  return { isOpening, openChat }
}

/** The chat with somebody, or their profile when it can't be opened. */
async function findDirectChat(userId: string, run: Run): Promise<string> {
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

import { useRouter } from 'vue-router'
import { useKnownUser } from '@/accounts/useKnownUser'
import { asRecord } from '@/lib/unknown'
import type { ReadyHelper } from '@/profile/public/userCards'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'
import { otherRooms } from '@/shell/root/otherRooms'

/** What one can do about somebody who is ready to help. Whoever has left meanwhile is led nowhere. */
export function useHelperContacts(helper: () => ReadyHelper) {
  const router = useRouter()
  const user = useKnownUser()

  const { isSending: isWriting, send: write } = useSending(
    async run => {
      const { id } = helper()
      const chatId = await findChat(id, run)
      if (run.current) await router.push(chatId ? `/direct-chat/${chatId}` : `/user/${id}`)
    },
    () => '',
  )

  return {
    isOneself: () => helper().id === user.value?.id.toLowerCase(),
    askForHelp: () => router.push({ path: '/create-request', query: { helper_id: helper().id } }),
    isWriting,
    write: () => write(),
    canCall: Boolean(otherRooms.CallOverlay),
    call: () => window.__initiateCall?.(helper().id, 'audio'),
  }
}

/** Without a chat there is still the person's profile. */
async function findChat(userId: string, run: { signal: AbortSignal }) {
  try {
    const { chatId } = asRecord(await apiService.startDirectChatWithUser(userId, run))
    return chatId && encodeURIComponent(String(chatId))
  } catch (error) {
    logger.error('Error creating chat:', error)
  }
}

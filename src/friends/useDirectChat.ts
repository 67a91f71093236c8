import * as v from 'valibot'
import { useRouter } from 'vue-router'
import { defineContract, object, uuid } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Run } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'

const DirectChat = defineContract(
  'DIRECT_CHAT_INVALID',
  object({ success: v.literal(true), chatId: uuid, otherUser: object({ id: uuid }) }),
)

/** The id of the chat that the service has opened, if it is the one with this person. */
export function parseDirectChatAck(reply: unknown, userId: string): string {
  const { chatId, otherUser } = DirectChat.read(reply)
  if (otherUser.id !== userId.toLowerCase()) throw new TypeError('This chat is with somebody else')
  return chatId
}

/** The way to write to somebody, by their id. Whoever has left meanwhile is led nowhere. */
export function useDirectChat({
  leaveFor,
  tellFailure,
}: {
  /** For screens that have something to close before. */
  leaveFor?: (path: string) => void
  /** Without it, whoever can't write to somebody is led to their profile. */
  tellFailure?: () => void
} = {}) {
  const router = useRouter()
  const leave = leaveFor ?? ((path: string) => router.push(path))
  const {
    isSending: isOpening,
    onItsWay,
    send: openChat,
  } = useSending<string>(
    async (run, userId) => {
      const path = await findDirectChat(userId, run, tellFailure)
      if (path && run.current) await leave(path)
    },
    () => '',
  )
  return { isOpening, openingWith: onItsWay, openChat }
}

async function findDirectChat(userId: string, run: Run, tellFailure?: () => void) {
  try {
    const chatId = parseDirectChatAck(await apiService.startDirectChatWithUser(userId, run), userId)
    return `/direct-chat/${chatId}`
  } catch (error) {
    if (!run.current) return
    logger.error('Error creating chat:', error)
    if (!tellFailure) return `/user/${userId}`
    tellFailure()
  }
}
